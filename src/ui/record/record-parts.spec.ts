import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { dayjs } from '../../dates';
import { provideIonic } from '../../navigation/provide-ionic';
import { eventually } from '../../testing/eventually';
import { PagedRows } from '../list/paged-rows';
import { InfoRows, separator } from './info-rows';
import { PagsTool } from './pags-tool';
import { type RecordMessage, RecordMessages } from './record-messages';

async function show(component: Type<unknown>, input: string, value: unknown): Promise<HTMLElement> {
  const fixture = TestBed.createComponent(component);
  fixture.componentRef.setInput(input, value);
  await fixture.whenStable();
  return fixture.nativeElement as HTMLElement;
}

async function message(values: Partial<RecordMessage>): Promise<HTMLElement> {
  const rows: RecordMessage[] = [{ id: 1, author_id: false, body: false, subtype_id: false, ...values }];
  const messages = new PagedRows(() => Promise.resolve({ rows, last: true }));
  await messages.restart();
  return show(RecordMessages, 'messages', messages);
}

const words = (element: Element | null) => element?.textContent.replace(/\s+/g, ' ').trim();

beforeEach(() => TestBed.configureTestingModule({ providers: [provideIonic(), provideTranslateService()] }));
afterEach(() => vi.unstubAllEnvs());

describe('a message on a record', () => {
  it.each([
    [{}, '--'],
    [{ email_from: 'Ana <ana@example.com>' }, 'Ana <ana@example.com>'],
  ])('without an author, and with %o, is by %s', async (values, author) => {
    const shown = await message(values);
    expect(words(shown.querySelector('b'))).toBe(author);
    expect(words(shown)).not.toContain('false');
  });

  it.each([
    [{ old_value: 10, new_value: 0 }, '10 → 0'],
    [{ old_value: 0, new_value: 10 }, '0 → 10'],
    [{ old_value: 'Ana', new_value: false }, 'Ana → --'],
    [{ field_type: 'boolean', old_value: true, new_value: false }, 'COMUN_YES → COMUN_NO'],
    [{ field_type: 'char', new_value: 'Ana <ana@example.com>' }, 'Ana <ana@example.com>'],
    [{ new_value: '<b>Won</b>' }, 'Won'],
  ])('tells the change %o as %s', async (change, told) => {
    const shown = await message({ tracking_value_ids: [{ changed_field: 'Field', ...change }] });
    expect(words(shown.querySelector('.note'))).toBe(`Field: ${told}`);
  });

  it('tells a changed time as the phone has it', async () => {
    vi.stubEnv('TZ', 'America/Guayaquil');
    expect(dayjs('2026-03-02').utcOffset()).toBe(-300);
    const shown = await message({ tracking_value_ids: [{ changed_field: 'Due', new_value: '2026-03-02 01:30:00' }] });
    expect(words(shown.querySelector('.note'))).toMatch(/^Due: 01\/03\/2026 08:30/);
  });
});

it('hundreds of messages are drawn bit by bit, however long ago they were read', async () => {
  const rows = Array.from(
    { length: 40 },
    (_, id) => ({ id, author_id: false, body: false, subtype_id: false }) as const,
  );
  const messages = new PagedRows<RecordMessage>(() => Promise.resolve({ rows, last: true }));
  await messages.restart();
  await eventually(() => expect(messages.drawn()).toHaveLength(40));
  const shown = await show(RecordMessages, 'messages', messages);
  expect(shown.querySelectorAll('ion-item').length).toBeLessThan(20);
  await eventually(() => expect(shown.querySelectorAll('ion-item')).toHaveLength(40));
});

it('typed notes stay as they were typed, markup goes through the door, and tags have their colours', async () => {
  const notes = 'Ana <ana@example.com>\nCall her';
  const shown = await show(InfoRows, 'rows', [
    { label: 'Notes', text: notes },
    { html: '<a class="ion-page" href="https://example.com">x</a>' },
    separator(),
    { label: 'Tags', tags: [{ display_name: 'Urgent', color: 4 }] },
  ]);
  expect(shown.querySelector('.long')?.textContent).toBe(notes);
  expect(shown.querySelector('app-written a')?.className).toBe('');
  expect(words(shown.querySelector('ion-list + ion-list .color-4'))).toBe('Urgent');
});

it('a value that opens something can also be copied: a stroke that selects it opens nothing', async () => {
  const tap = vi.fn();
  const shown = await show(InfoRows, 'rows', [{ label: 'E-mail', value: 'ana@example.com', tap }]);
  document.body.append(shown);
  const value = shown.querySelector('.value')!;
  const press = (detail: number, stroke?: () => unknown) => {
    value.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
    stroke?.();
    value.dispatchEvent(new MouseEvent('click', { bubbles: true, detail }));
    return tap.mock.calls.length;
  };
  expect(press(1, () => getSelection()!.selectAllChildren(value))).toBe(0);
  expect(press(1)).toBe(1); // what was selected before does not count
  getSelection()!.empty();
  expect(press(1)).toBe(2);
  shown.remove();
});

it.each([
  [[5, 7, 9], 7, 2, 0],
  [[5, 7, 9], 5, 1, undefined],
  [[5, 7, 9], 9, undefined, 1],
  [[5, 7, 9], 4, 0, undefined],
  [[], 4, undefined, undefined],
])('in %j, %d has its neighbours at %s and %s', (ids, id, next, before) => {
  expect([PagsTool.getNextIndex(ids, id), PagsTool.getBeforeIndex(ids, id)]).toEqual([next, before]);
});
