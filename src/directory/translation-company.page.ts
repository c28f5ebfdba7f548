import { Component } from '@angular/core';
import { lawfirmList } from './directory-kinds';
import { DirectoryList } from './directory-list';

@Component({
  selector: 'app-translation-company',
  imports: [DirectoryList],
  template: '<app-directory-list [options]="options" />',
})
export class TranslationCompanyPage {
  protected readonly options = lawfirmList('translation_company', 'LAWFIRMS_TRANSLATES_TITLE');
}
