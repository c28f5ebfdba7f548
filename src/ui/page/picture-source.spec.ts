import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Pictures } from '../../server/pictures';
import { PictureSource } from './picture-source';

@Component({ imports: [PictureSource], template: '<img alt="" appSrc="/web/image/7" />' })
class Screen {}

afterEach(() => vi.unstubAllGlobals());

it('a picture on screen follows a change at once', async () => {
  class InSight {
    constructor(private readonly tell: (sights: object[]) => void) {}
    observe = () => this.tell([{ isIntersecting: true }]);
    disconnect = vi.fn();
  }
  vi.stubGlobal('IntersectionObserver', InSight);
  const changed = signal(0);
  const show = (_: string, paint: (data: string) => void) => Promise.resolve(paint(`data:,${changed()}`));
  TestBed.configureTestingModule({ providers: [{ provide: Pictures, useValue: { changed, show, pathOf: String } }] });
  const fixture = TestBed.createComponent(Screen);
  await fixture.whenStable();
  const image = (fixture.nativeElement as HTMLElement).querySelector('img')!;
  expect(image.src).toBe('data:,0');
  changed.set(1);
  await fixture.whenStable();
  expect(image.src).toBe('data:,1');
});
