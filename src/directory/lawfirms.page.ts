import { Component } from '@angular/core';
import { lawfirmList } from './directory-kinds';
import { DirectoryList } from './directory-list';

@Component({
  selector: 'app-lawfirms',
  imports: [DirectoryList],
  template: '<app-directory-list [options]="options" />',
})
export class LawfirmsPage {
  protected readonly options = lawfirmList('law_firm', 'LAWFIRMS_TITLE');
}
