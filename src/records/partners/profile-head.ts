import { Component, input, linkedSignal } from '@angular/core';
import type { LocalConfigProvider } from '../../storage/local-config';
import { Picture } from '../../ui/page/picture';
import { serverAddress } from '../../server/server-address';
import { PictureSource } from '../../ui/page/picture-source';

export const DEFAULT_COVER = 'assets/imgs/erp-legal.png';

/** Where a cover's picture is. It comes as a piece of a style, "url(/web/image/…)"; any other address gives none. */
export function coverAddress(
  config: Pick<LocalConfigProvider, 'getServer'>,
  properties: string | false | undefined,
): string | undefined {
  let image: unknown;
  try {
    image = ((JSON.parse(properties || '{}') ?? {}) as { 'background-image'?: unknown })['background-image'];
  } catch {
    return undefined;
  }
  const path = /^url\((['"]?)(\/[^/\\].*)\1\)$/i.exec(String(image).trim())?.[2];
  return path && serverAddress(config.getServer(), path);
}

/** A firm's or a person's cover, the picture over its edge, the name, and what the host adds. */
@Component({
  selector: 'app-profile-head',
  imports: [Picture, PictureSource],
  template: `
    <div class="cover">
      @if (shown()) {
        <img [appSrc]="shown()" alt="" (error)="shown.set(defaultCover)" />
      }
    </div>
    <app-picture size="large" [src]="picture()" [name]="name()" [person]="person()" />
    @if (name()) {
      <h1>{{ name() }}</h1>
    }
    <ng-content />
  `,
  styles: `
    :host {
      display: block;
      background: var(--surface);
    }
    .cover {
      height: 104px;
      background: var(--ion-color-primary);
    }
    img {
      display: block;
      width: 100%;
      height: 100%;
      object-fit: cover;
      object-position: top;
    }
    app-picture ::ng-deep .pic {
      position: relative;
      margin: -44px 12px 0;
      border: 4px solid var(--surface);
      box-sizing: content-box;
    }
    h1 {
      margin: 8px 16px 0;
      font-size: 1.25rem;
      font-weight: 600;
    }
  `,
})
export class ProfileHead {
  /** Empty while it is not known yet. */
  readonly cover = input(DEFAULT_COVER);
  readonly picture = input<string | null | false>();
  readonly name = input('');
  readonly person = input(false);
  protected readonly defaultCover = DEFAULT_COVER;
  protected readonly shown = linkedSignal(() => this.cover());
}
