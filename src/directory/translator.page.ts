import { Component } from '@angular/core';
import { lawyerList } from './directory-kinds';
import { DirectoryList } from './directory-list';

@Component({
  selector: 'app-translator',
  imports: [DirectoryList],
  template: '<app-directory-list [options]="options" />',
})
export class TranslatorPage {
  protected readonly options = lawyerList('translator', 'LAWYERS_TRANSLATE_TITLE');
}
