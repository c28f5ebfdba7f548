import { Component } from '@angular/core';
import { lawyerList } from './directory-kinds';
import { DirectoryList } from './directory-list';

@Component({
  selector: 'app-notary',
  imports: [DirectoryList],
  template: '<app-directory-list [options]="options" />',
})
export class NotaryPage {
  protected readonly options = lawyerList('notary', 'LAWYERS_NOTARY_TITLE');
}
