import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideTranslateService } from '@ngx-translate/core';
import { Pages } from '../navigation/pages';
import { provideIonic } from '../navigation/provide-ionic';
import { fakeServer, unreachable } from '../testing/fake-server';
import { ChoiceField } from '../ui/form/choice-field';
import type { Options } from '../ui/form/choice-window';
import { WallWhatdoyouwantPage } from './wall-whatdoyouwant.page';

it('reads the first options when it opens, and asks for no single letter', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  TestBed.configureTestingModule({
    providers: [provideIonic(), provideTranslateService(), { provide: Pages, useValue: {} }],
  });
  const answer = { length: 1, records: [{ id: 3, name: 'Herencias' }] };
  const sent = fakeServer(({ params }) => (params.model === 'res.country' ? unreachable() : answer));
  const asked = () => sent.map(({ params: { model, domain, limit } }) => [model, domain, limit]);
  const fixture = TestBed.createComponent(WallWhatdoyouwantPage);
  await fixture.whenStable();
  const opening = [
    ['kexa.specialization', [], 25],
    ['product.category', [['is_legal_service', '=', true]], 25],
    ['res.country', [], 25],
  ];
  expect(asked()).toEqual(opening);

  type Search = Extract<Options, (text: string) => unknown>;
  const [specializations, , countries] = fixture.debugElement
    .queryAll(By.directive(ChoiceField))
    .map((field) => (field.componentInstance as ChoiceField).options() as Search);
  expect(await specializations!('h')).toEqual([[3, 'Herencias']]);
  expect(asked()).toEqual(opening);
  await specializations!('he');
  await expect(countries!('')).rejects.toThrow(); // what has failed is asked for again
  expect(asked().slice(3)).toEqual([
    ['kexa.specialization', [['name', '%>', 'he']], 0],
    ['res.country', [], 25],
  ]);
});
