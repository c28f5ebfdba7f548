import { onPhone } from './platform';

export interface CredentialStore {
  get(name: string): Promise<string | null>;
  set(name: string, value: string): Promise<void>;
  remove(name: string): Promise<void>;
}

/** The system's own store for credentials; null in a browser, which has none. */
export async function nativeSecureStore(): Promise<CredentialStore | null> {
  if (!onPhone()) return null;
  const { SecureStorage } = await import('@aparajita/capacitor-secure-storage');
  // The item calls keep a text as it is; the plugin's plain get would turn one that looks like a date into a date.
  return {
    get: (name) => SecureStorage.getItem(name),
    set: (name, value) => SecureStorage.setItem(name, value),
    remove: (name) => SecureStorage.removeItem(name),
  };
}
