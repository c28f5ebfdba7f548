import { ElementRef, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { RecordOpener } from './record-opener';
import { OdooProvider } from '../../server/odoo-provider';
import { LocalConfigProvider } from '../../storage/local-config';
import { Loadings } from '../../navigation/loadings';
import { NewMessage } from './new-message';
import { type RecordData, RecordView, type RecordOptions } from './record-view';

interface Lead extends RecordData {
  name: string;
}

const settle = () => new Promise((resolve) => setTimeout(resolve));
const loadings = { showError: vi.fn(), showLoading: vi.fn(), dismissLoading: vi.fn() };
let host: HTMLElement;
let asked: { id: number; answer: (record?: Lead) => Promise<unknown> }[];

function make(options: Partial<RecordOptions<Lead>> = {}): RecordView<Lead> {
  const read = (_: unknown, id: number) =>
    new Promise<Lead | undefined>((resolve) => asked.push({ id, answer: (record) => (resolve(record), settle()) }));
  const data = signal({ id: 1, name: 'one' });
  return TestBed.runInInjectionContext(
    () =>
      new RecordView<Lead>({
        title: '',
        data,
        itemsPages: signal([1, 2]),
        reading: { read },
        reread: 'shown again',
        head: ({ name }) => ({ name }),
        rows: () => [],
        ...options,
      }),
  );
}

async function enter(): Promise<void> {
  host.dispatchEvent(new CustomEvent('ionViewWillEnter'));
  await settle();
}

beforeEach(() => {
  host = document.createElement('div');
  asked = [];
  loadings.showError.mockClear();
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: ElementRef, useValue: new ElementRef(host) },
      { provide: Loadings, useValue: loadings },
      { provide: NewMessage, useValue: {} },
      { provide: OdooProvider, useValue: {} },
      { provide: RecordOpener, useValue: { complete: (record: Lead) => Promise.resolve(record) } },
    ],
  });
});

describe('a record of the back office', () => {
  it('shows the record that the pager names, whichever answer comes last', async () => {
    const record = make();
    await enter();
    expect(asked).toEqual([]);
    await enter();
    void record.step.step(true);
    await settle();
    expect(asked.map(({ id }) => id)).toEqual([1, 2]);
    await asked[1]!.answer({ id: 2, name: 'two' });
    await asked[0]!.answer({ id: 1, name: 'one, changed' });
    expect([record.data()?.name, record.step.position()]).toEqual(['two', 2]);
  });

  it('is read again when a flag says so, once', async () => {
    const config = TestBed.inject(LocalConfigProvider);
    config.setFlag('changed', true);
    make({ reread: { flag: 'changed' } });
    await enter();
    expect([asked.length, config.getFlag('changed')]).toEqual([1, false]);
    await asked[0]!.answer({ id: 1, name: 'one' });
    await enter();
    expect(asked).toHaveLength(1);
  });

  it('takes one action at a time and reads the record again after it, unless it failed', async () => {
    const record = make();
    await enter();
    const work = vi.fn().mockResolvedValue(true);
    void record.act(work);
    void record.act(work);
    await settle();
    expect([work.mock.calls.length, asked.length]).toEqual([1, 1]);
    await asked[0]!.answer({ id: 1, name: 'won' });
    expect(record.data()?.name).toBe('won');

    await record.act(() => Promise.reject(new Error('no')));
    expect([asked.length, loadings.showError.mock.calls.length]).toEqual([1, 1]);
    void record.refresh();
    await settle();
    await asked[1]!.answer(undefined); // deleted meanwhile
    expect([record.data()?.name, loadings.showError.mock.calls.length]).toEqual(['won', 2]);
  });
});
