import { Component } from '@angular/core';
import { lawyerList } from './directory-kinds';
import { DirectoryList } from './directory-list';

@Component({
  selector: 'app-lawyers',
  imports: [DirectoryList],
  template: '<app-directory-list [options]="options" />',
})
export class LawyersPage {
  protected readonly options = lawyerList('lawyer', 'LAWYERS_TITLE');
}
