import { openDB } from 'idb';
import { nativeSecureStore, type CredentialStore } from '../device/secure-store';
import { passing } from './passing';

export const storageKeyPass = 'pass';
/** Whose password is stored, empty after a sign-out. All browser tabs see it, and none goes on as somebody else. */
export const storageKeySignedIn = 'signedin';

let store: Promise<CredentialStore> | undefined;

/** Where passwords are kept, never in the clear. */
export function credentials(): Promise<CredentialStore> {
  return (store ??= openStore());
}

async function openStore(): Promise<CredentialStore> {
  const native = await nativeSecureStore();
  // A page from a plain http address has no encryption: there a password lasts until it is closed.
  return native ?? (crypto.subtle ? new BrowserStore() : new MemoryStore());
}

class MemoryStore implements CredentialStore {
  private readonly values = new Map<string, string>();

  /** Whoever signs in in another browser tab has a password that this one cannot know, and this one's would be refused. */
  constructor() {
    addEventListener('storage', ({ key }) => key === storageKeySignedIn && this.values.delete(storageKeyPass));
  }

  get(name: string): Promise<string | null> {
    return Promise.resolve(this.values.get(name) ?? null);
  }

  set(name: string, value: string): Promise<void> {
    this.values.set(name, value);
    return Promise.resolve();
  }

  remove(name: string): Promise<void> {
    this.values.delete(name);
    return Promise.resolve();
  }
}

interface Sealed {
  iv: Uint8Array<ArrayBuffer>;
  text: ArrayBuffer;
}

/** Encrypts with a key that the browser keeps and never hands out. */
class BrowserStore implements CredentialStore {
  private readonly database = openDB('orvane-credentials', 1, {
    upgrade(database) {
      database.createObjectStore('keys');
      database.createObjectStore('entries');
    },
  });
  private readonly open = () => this.database;

  async get(name: string): Promise<string | null> {
    const read = passing(this.open, 'entries', 'readonly', (store) => store.get(name));
    const entry = (await read) as Sealed | undefined;
    if (!entry) return null;
    const text = await crypto.subtle.decrypt({ name: 'AES-GCM', iv: entry.iv }, await this.key(), entry.text);
    return new TextDecoder().decode(text);
  }

  async set(name: string, value: string): Promise<void> {
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const plain = new TextEncoder().encode(value);
    const text = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await this.key(), plain);
    await (await this.database).put('entries', { iv, text } satisfies Sealed, name);
  }

  async remove(name: string): Promise<void> {
    await (await this.database).delete('entries', name);
  }

  private async key(): Promise<CryptoKey> {
    const fresh = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
    // Another browser tab may have stored its key meanwhile: the first one stays.
    return passing(this.open, 'keys', 'readwrite', async (store) => {
      const kept = (await store.get('key')) as CryptoKey | undefined;
      if (!kept) await store.put(fresh, 'key');
      return kept ?? fresh;
    });
  }
}
