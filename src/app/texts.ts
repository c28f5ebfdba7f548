import { TranslateLoader, type TranslationObject } from '@ngx-translate/core';
import { Observable, from } from 'rxjs';

const FOLDERS = [
  '',
  'brenk_mobile_app_project_lang/',
  'brenk_mobile_app_helpdesk_lang/',
  'brenk_mobile_app_events_lang/',
];

async function read(folder: string, lang: string): Promise<TranslationObject> {
  try {
    const answer = await fetch(`./assets/i18n/${folder}${lang}.json`);
    if (!answer.ok) throw new Error(answer.statusText);
    return (await answer.json()) as TranslationObject;
  } catch (error) {
    console.error(`Texts of "${folder}${lang}" are missing`, error);
    return {};
  }
}

const languages = new Map<string, Promise<TranslationObject>>();

/** One map of a language's texts from its four files; a missing file loses only its own. */
export function readTexts(lang: string): Promise<TranslationObject> {
  const reading =
    languages.get(lang) ??
    Promise.all(FOLDERS.map((folder) => read(folder, lang))).then(
      (files) => Object.assign({}, ...files) as TranslationObject,
    );
  languages.set(lang, reading);
  return reading;
}

export class Texts extends TranslateLoader {
  getTranslation(lang: string): Observable<TranslationObject> {
    return from(readTexts(lang));
  }
}
