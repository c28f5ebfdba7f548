import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Loadings } from '../navigation/loadings';
import { Overlays } from '../navigation/overlays';
import { serverFailure } from '../server/failures';
import { WrongVersion, versionError } from './wrong-version';

const loadings = { showLoading: vi.fn(), dismissLoading: vi.fn(), alert: vi.fn() };
const create = vi.fn((_: { buttons: { text: string; handler(): void }[] }) => ({ present: vi.fn() }));

beforeEach(() => {
  vi.clearAllMocks();
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: Loadings, useValue: loadings },
      { provide: Overlays, useValue: { alerts: { create } } },
    ],
  });
});
afterEach(() => vi.unstubAllGlobals());

it.each([
  [serverFailure({ data: { message: 'no_version 2.1' } }), true],
  [serverFailure({ data: { message: 'there is no_version' } }), false],
  [serverFailure({}), false],
  [new TypeError('no_version'), false],
  [null, false],
])('knows the refusal of an old app: %#', (failure, old) => {
  expect(versionError(failure)).toBe(old);
});

it('each button of the update alert leads to its store', async () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  await TestBed.inject(WrongVersion).showDialogWronVersion('https://ios.example/', 'https://android.example/');
  const opened = create.mock.calls[0]![0].buttons.map((button) => {
    button.handler();
    return [button.text, open.mock.lastCall?.[0]];
  });
  expect(opened).toEqual([
    ['iOS', 'https://ios.example/'],
    ['ANDROID', 'https://android.example/'],
  ]);
});
