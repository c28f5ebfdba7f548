import { Component } from '@angular/core';
import { serviceList } from './directory-kinds';
import { DirectoryList } from './directory-list';

@Component({
  selector: 'app-services',
  imports: [DirectoryList],
  template: '<app-directory-list [options]="options" />',
})
export class ServicesPage {
  protected readonly options = serviceList();
}
