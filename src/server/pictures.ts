import { Injectable, inject, signal } from '@angular/core';
import { LocalConfigProvider } from '../storage/local-config';
import { storePicture, storedPicture, trimPictures } from '../storage/stored-pictures';
import { OdooRPCService } from './odoo-rpc';
import { serverAddress } from './server-address';
import type { Values } from './types';

const PICTURE_ROUTES = /^\/web(site)?\/(image|content)\b/;
/** Other pictures and files, of the app and of the server, such as the logo in its mails. */
const FILES = /^\/((assets|\w+\/static|web\/binary|web_editor\/font_to_img|report\/barcode)\/|[\w.-]+\.\w+$|logo$)/;
/** How long a picture is shown without asking the server again. */
const FRESH = 5 * 60_000;
/** After so many characters of new pictures, old ones make room. */
const TRIM_AFTER = 2_000_000;

/**
 * The server's pictures. They are fetched like any other request, since a partner's needs the session and a phone's
 * web view has no cookie of it, and kept on the phone for when the server is gone.
 */
@Injectable({ providedIn: 'root' })
export class Pictures {
  /** When this run last wrote a picture; whatever shows one asks again then. */
  readonly changed = signal(0);
  private readonly config = inject(LocalConfigProvider);
  private readonly rpc = inject(OdooRPCService);
  private readonly coming = new Map<string, Promise<string>>();
  private readonly started = Date.now();
  private added = TRIM_AFTER;

  /** The path of a picture of the server. Others write addresses too: no other route and no other host gets the session. */
  pathOf(address: string): string | undefined {
    const server = serverAddress(this.config.getServer(), '/');
    const path = address.startsWith(server) ? address.slice(server.length).replace(/^\/*/, '/') : '';
    return path && PICTURE_ROUTES.test(new URL(path, server).pathname) ? path : undefined;
  }

  /** Texts of the server leave out its address, which on a phone is not the page's. */
  completed(address: string): string {
    const server = this.config.getServer();
    if (address.startsWith('//')) return server.replace(/\/\/.*/, address);
    return /^([a-z][\w+.-]*:|#|$)/i.test(address) ? address : serverAddress(server, address);
  }

  /**
   * Whether the address is another of the server's, such as the one that signs out. A browser would ask for it with the
   * session of whoever reads a post with such a picture.
   */
  isRoute(address: string): boolean {
    const link = (href: string) => Object.assign(document.createElement('a'), { href }); // reads any text, as browsers do
    const { hostname, pathname } = link(address);
    // On a phone, an address of the app's own host makes the shell ask the server.
    const own = [link(this.config.getServer()).hostname, location.hostname].includes(hostname);
    return own && !PICTURE_ROUTES.test(pathname) && !FILES.test(pathname);
  }

  /** Shows the stored picture at once, and the server's when that may be newer. Fails when there is neither. */
  async show(path: string, paint: (data: string) => void): Promise<void> {
    const id = JSON.stringify([this.config.getAccount(), path]);
    const stored = await storedPicture(id).catch(() => undefined);
    if (stored && stored.time >= this.changed()) {
      paint(stored.data);
      const now = Date.now(); // may be before the picture, when the phone's clock was set back
      if (stored.time >= Math.max(this.started, now - FRESH) && stored.time <= now) return;
    }
    try {
      paint(await this.fetchOnce(id, path));
    } catch (failure) {
      if (!stored) throw failure;
      paint(stored.data);
    }
  }

  /** A picture shows under many addresses (sizes, its user, a cover), so a new one puts all in doubt. */
  written(values: Values): void {
    if (!Object.keys(values).some((field) => field.includes('image'))) return;
    this.coming.clear();
    this.changed.set(Date.now());
  }

  private fetchOnce(id: string, path: string): Promise<string> {
    const picture = this.coming.get(id) ?? this.fetch(id, path).finally(() => this.coming.delete(id));
    this.coming.set(id, picture);
    return picture;
  }

  private async fetch(id: string, path: string): Promise<string> {
    const account = this.config.getAccount();
    const time = Date.now();
    const file = await this.rpc.sendRequestGet(path, undefined, 'low'); // what the user taps meanwhile goes first
    if (!file.type.startsWith('image/')) throw new TypeError(`No picture at ${path}`);
    const data = await dataAddress(file);
    if (this.config.isCurrent(account)) this.keep(id, data, time).catch((error) => console.warn('Pictures:', error));
    return data;
  }

  private async keep(id: string, data: string, time: number): Promise<void> {
    await storePicture({ id, data, time });
    this.added += data.length;
    if (this.added < TRIM_AFTER) return;
    this.added = 0;
    await trimPictures();
  }
}

/** Not a blob's address: a drawing with a script in it, opened by itself, would run as the app. */
function dataAddress(file: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error!);
    reader.readAsDataURL(file);
  });
}
