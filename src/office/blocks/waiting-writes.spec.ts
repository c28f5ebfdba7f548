import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Loadings } from '../../navigation/loadings';
import { provideIonic } from '../../navigation/provide-ionic';
import { Saves } from '../../navigation/saves';
import { failureText } from '../../server/failures';
import { fakeServer, refusal, unreachable } from '../../testing/fake-server';
import { QuotationsOffline } from '../../server/offline-queue';
import { db } from '../../storage/database';
import { LocalConfigProvider } from '../../storage/local-config';
import type { Kept } from '../../storage/offline-data';
import { eventually } from '../../testing/eventually';
import { WaitingWrites } from './waiting-writes';

const loadings = { showLoading: vi.fn(), dismissLoading: vi.fn(), showError: vi.fn(), confirm: vi.fn() };
const reread = vi.fn();
let line: HTMLElement;
let fixture: ComponentFixture<WaitingWrites>;
let keep: (name: string, id?: number, more?: Kept & { lines?: boolean }) => Promise<void>;

const shows = (text: string) => eventually(() => expect(line.textContent).toContain(text));
const isGone = () => eventually(() => expect(line.textContent.trim()).toBe(''));
const button = (text: string) =>
  [...line.querySelectorAll('ion-button')].find((one) => one.textContent.trim() === text);

beforeEach(async () => {
  vi.clearAllMocks();
  vi.spyOn(console, 'warn').mockReturnValue();
  await (await db()).clear('offlineData');
  TestBed.configureTestingModule({
    providers: [provideIonic(), provideTranslateService(), { provide: Loadings, useValue: loadings }],
  });
  const config = TestBed.inject(LocalConfigProvider);
  await config.setPass('secret');
  keep = (name, id, { lines, ...more } = {}) => {
    const values = { name, ...(lines && { order_line: [[0, false, {}]] }) };
    return TestBed.inject(QuotationsOffline).keep(config.getAccount(), 'sale.order', values, id, more);
  };
  fixture = TestBed.createComponent(WaitingWrites);
  fixture.componentInstance.reread.subscribe(reread);
  line = fixture.nativeElement as HTMLElement;
  await fixture.whenStable();
});

it('says when the server is still away, and goes when all is sent', async () => {
  await keep('A', 4);
  await shows('WAITING_ONE');
  fakeServer(unreachable);
  button('WAITING_SEND')!.click();
  await eventually(() => expect(failureText(loadings.showError.mock.lastCall?.[0])).toBe('WAITING_NOT_SENT'));
  expect(reread).not.toHaveBeenCalled();

  fakeServer(() => true);
  button('WAITING_SEND')!.click();
  await isGone();
  await eventually(() => expect(reread).toHaveBeenCalledOnce());
});

it('shows why a write was refused, and throws it away only when the user agrees', async () => {
  await keep('A', 4);
  await keep('B', 5);
  await shows('WAITING_MANY');
  const locked = { data: { exception_type: 'user_error', arguments: ['El pedido está bloqueado'] } };
  fakeServer(({ params }) => (JSON.stringify(params.args).includes('"A"') ? refusal(locked) : true));
  button('WAITING_SEND')!.click();
  await shows('El pedido está bloqueado');
  await eventually(() => expect(loadings.dismissLoading).toHaveBeenCalled());
  expect(loadings.showError).not.toHaveBeenCalled();

  const saves = TestBed.inject(Saves).count();
  button('WAITING_SEND')!.click(); // refused again, which leaves the record as it was
  await eventually(() => expect(loadings.dismissLoading).toHaveBeenCalledTimes(2));
  expect(TestBed.inject(Saves).count()).toBe(saves);

  loadings.confirm.mockResolvedValueOnce(false).mockResolvedValueOnce(true);
  button('WAITING_DISCARD')!.click();
  await new Promise((resolve) => setTimeout(resolve));
  expect(await (await db()).count('offlineData')).toBe(1);
  button('WAITING_DISCARD')!.click();
  await isGone();
});

it('asks beside a change that was overtaken, without an alert, and takes no late second tap for the answer', async () => {
  await keep('A', 4, { known: { name: 'before' } });
  await shows('WAITING_ONE');
  const requests = fakeServer(({ params }) => params.method !== 'read' || [{ name: 'theirs', write_uid: [3, 'Eva'] }]);
  button('WAITING_SEND')!.click();
  await shows('WAITING_OVERTAKEN');
  await eventually(() => expect(loadings.dismissLoading).toHaveBeenCalled());
  await fixture.whenStable();
  expect([loadings.showError.mock.calls, button('WAITING_SEND')!.disabled]).toEqual([[], true]);
  await eventually(() => expect(button('WAITING_SEND')!.disabled).toBe(false));
  button('WAITING_SEND')!.click();
  await isGone();
  expect(requests.filter(({ params }) => params.method === 'write')).toHaveLength(1);
});

it('sends a create that may have arrived only by its own button, below which its user can see whether it has', async () => {
  await keep('A', undefined, { sent: true });
  fixture.componentRef.setInput('stale', true);
  await shows('WAITING_IN_DOUBT');
  expect([button('WAITING_SEND'), button('WAITING_SEND_AGAIN')]).toEqual([undefined, undefined]);
  button('WAITING_READ_AGAIN')!.click();
  expect(reread).toHaveBeenCalledOnce();
  fixture.componentRef.setInput('stale', false);
  await eventually(() => expect(button('WAITING_SEND_AGAIN')).toBeDefined());

  fakeServer(({ params }) => (params.method ? unreachable() : {}));
  button('WAITING_SEND_AGAIN')!.click(); // and its answer is lost as well
  await eventually(() => expect(failureText(loadings.showError.mock.lastCall?.[0])).toBe('WAITING_NOT_SENT'));
  await eventually(() => expect(reread).toHaveBeenCalledTimes(2));

  const requests = fakeServer(() => 9);
  button('WAITING_SEND_AGAIN')!.click();
  await isGone();
  expect(requests.filter(({ params }) => params.method === 'create')).toHaveLength(1);
});

it('names what waits, and throws away a change that was never sent without a new reading', async () => {
  await keep('A', undefined, { name: 'Café de Altura' });
  await keep('B', 4, { name: 'SO0090', lines: true, sent: true });
  await keep('C', 5); // as earlier versions kept it
  await shows('WAITING_CREATE: Café de Altura');
  await shows('WAITING_CHANGE_IN_DOUBT');
  await shows('WAITING_WRITE_OF');
  fakeServer(unreachable);
  loadings.confirm.mockResolvedValue(true);
  button('WAITING_DISCARD')!.click();
  await eventually(() => expect(line.textContent).not.toContain('Café de Altura'));
  expect(reread).not.toHaveBeenCalled();
  await eventually(() => expect(button('WAITING_DISCARD')).toBeDefined());
  button('WAITING_DISCARD')!.click(); // it may have arrived: the screen below is read again
  await eventually(() => expect(reread).toHaveBeenCalledOnce());
});

it('leaves a record as it is when its change was thrown away unsent, here or in another tab', async () => {
  fixture.componentRef.setInput('model', 'sale.order');
  fixture.componentRef.setInput('id', 4);
  const queues = [TestBed.inject(QuotationsOffline), TestBed.runInInjectionContext(() => new QuotationsOffline())];
  for (const queue of queues) {
    await keep('A', 4);
    await shows('WAITING_ONE');
    await queue.discard((await queue.waiting())[0]!);
    await isGone();
  }
  await fixture.whenStable();
  expect(reread).not.toHaveBeenCalled();
});

it('shows on a record what waits of it alone, and hears when another tab found it overtaken or has sent it', async () => {
  await keep('A', 4, { known: { name: 'before' } });
  await keep('B', 5);
  fixture.componentRef.setInput('model', 'sale.order');
  fixture.componentRef.setInput('id', 4);
  await shows('WAITING_ONE');
  fixture.componentRef.setInput('id', 6);
  await isGone();
  fixture.componentRef.setInput('id', 4);
  await shows('WAITING_ONE');
  expect(reread).not.toHaveBeenCalled();
  const otherTab = TestBed.runInInjectionContext(() => new QuotationsOffline());
  fakeServer(({ params }) => params.method !== 'read' || [{ name: 'theirs', write_uid: [3, 'Eva'] }]);
  await otherTab.saveAllOffline();
  await shows('WAITING_OVERTAKEN');
  await eventually(() => expect(reread).toHaveBeenCalledOnce());
  await otherTab.release((await otherTab.waiting())[0]!);
  await otherTab.saveAllOffline();
  await isGone();
  await eventually(() => expect(reread).toHaveBeenCalledTimes(2));
});

it('has a record read again, too, whose change the server refuses: a colleague has changed it', async () => {
  fixture.componentRef.setInput('model', 'sale.order');
  fixture.componentRef.setInput('id', 4);
  await keep('A', 4);
  await shows('WAITING_ONE');
  const saves = TestBed.inject(Saves).count();
  fakeServer(() => refusal({ data: { exception_type: 'user_error', arguments: ['El pedido está bloqueado'] } }));
  button('WAITING_SEND')!.click();
  await eventually(() => expect(reread).toHaveBeenCalledOnce());
  expect(TestBed.inject(Saves).count()).toBe(saves + 1); // its buttons wait until the server has answered
});
