import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AutosizeDirective } from './autosize';

@Component({ imports: [AutosizeDirective], template: '<textarea autosize></textarea>' })
class Host {}

it.each([
  [120, 'hidden'],
  [500, 'hidden auto'],
])('a text of %i px, in an area of at most 300, has the overflow "%s"', async (scrollHeight, overflow) => {
  const fixture = TestBed.createComponent(Host);
  await fixture.whenStable();
  const area = (fixture.nativeElement as HTMLElement).querySelector('textarea')!;
  Object.defineProperties(area, {
    scrollHeight: { value: scrollHeight },
    clientHeight: { get: () => Math.min(300, parseInt(area.style.height)) },
  });
  area.dispatchEvent(new Event('input'));
  expect([area.style.height, area.style.overflow]).toEqual([`${scrollHeight}px`, overflow]);
});
