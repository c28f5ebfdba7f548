import { hideSplashScreen } from '../device/splash-screen';
import { shownLanguage, storageKeyLang } from '../storage/local-config';
import { checkDatabase, checkSettings } from '../storage/storage-check';
import { readTexts } from './texts';

/** How long the data base may take to answer before it counts as stuck, in ms. */
const PATIENCE = 8000;

/** Starts the app, or says why it cannot. The data base is tried meanwhile, so that a good start does not wait. */
export async function guardedStart(start: () => Promise<unknown>): Promise<void> {
  const notice = new StartNotice();
  const noStorage = (error: unknown) => notice.show('COMUN_NO_STORAGE', error);
  try {
    checkSettings();
  } catch (error) {
    return noStorage(error);
  }
  const started = start().catch((error: unknown) => notice.show('COMUN_NOT_OPENED', error));
  const stuck = setTimeout(() => void notice.show('COMUN_STORAGE_STUCK', 'The data base does not answer'), PATIENCE);
  await checkDatabase().then(() => notice.withdraw('COMUN_STORAGE_STUCK'), noStorage);
  clearTimeout(stuck);
  await started;
}

/** Covers the app. Plain elements: Angular may not be running. The first reason stands, the others follow from it. */
class StartNotice {
  private readonly element = Object.assign(document.createElement('div'), { className: 'start-notice' });
  private reason: string | undefined;

  async show(reason: string, error: unknown): Promise<void> {
    console.error('The app cannot start:', error);
    this.reason ??= reason;
    const texts = (await readTexts(language())) as Record<string, string | undefined>;
    if (this.reason !== reason) return;
    const message = Object.assign(document.createElement('p'), { role: 'alert', textContent: texts[reason] });
    const again = Object.assign(document.createElement('button'), { textContent: texts.COMUN_BTN_RELOAD });
    again.addEventListener('click', () => location.reload());
    this.element.replaceChildren(message, again);
    document.body.prepend(this.element);
    void hideSplashScreen();
  }

  /** It was only slow. */
  withdraw(reason: string): void {
    if (this.reason !== reason) return;
    this.reason = undefined;
    this.element.remove();
  }
}

function language(): string {
  try {
    return shownLanguage(localStorage.getItem(storageKeyLang) ?? '');
  } catch {
    return shownLanguage(navigator.language.slice(0, 2));
  }
}
