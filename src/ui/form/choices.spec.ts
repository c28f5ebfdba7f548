import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Overlays } from '../../navigation/overlays';
import { eventually } from '../../testing/eventually';
import { Choices } from './choices';

const choices = [
  { value: 3, name: 'A' },
  { value: 4, name: 'B' },
];

it('opens one list for two quick taps, and again when that one is closed', async () => {
  const close: ((result: object) => void)[] = [];
  const create = vi.fn(() =>
    Promise.resolve({
      present: () => Promise.resolve(),
      onDidDismiss: () => new Promise((resolve) => close.push(resolve)),
    }),
  );
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: Overlays, useValue: { alerts: { create } } }],
  });
  const ask = () => TestBed.inject(Choices).ask('', choices, [], false);

  const first = ask();
  expect(await ask()).toBeNull();
  await eventually(() => close[0]!({ role: 'ok', data: { values: 4 } }));
  expect(await first).toEqual([4]);
  const again = ask();
  await eventually(() => close[1]!({ role: 'backdrop' }));
  expect(await again).toBeNull();
  expect(create).toHaveBeenCalledTimes(2);
});
