import { Component } from '@angular/core';
import { lawfirmList } from './directory-kinds';
import { DirectoryList } from './directory-list';

@Component({
  selector: 'app-notary-office',
  imports: [DirectoryList],
  template: '<app-directory-list [options]="options" />',
})
export class NotaryOfficePage {
  protected readonly options = lawfirmList('notary_office', 'LAWFIRMS_NOTARYS_TITLE');
}
