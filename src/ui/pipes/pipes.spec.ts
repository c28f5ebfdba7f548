import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TranslateService, provideTranslateService } from '@ngx-translate/core';
import { SERVER_DATETIME, dayjs } from '../../dates';
import * as dates from './date-pipes';
import { groupBy, groupMelvaro, groupSeparatorTitle } from './group-pipes';
import * as selections from './selection-pipes';
import { StatusTool } from './status-tool';
import {
  ImageUnsafePipe,
  NoFalsePipe,
  TrueFalsePipe,
  imageUnsafe,
  noFalse,
  noFalseAnswer,
  trueFalse,
} from './value-pipes';

let translate: TranslateService;
beforeEach(() => {
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  translate = TestBed.inject(TranslateService);
  translate.setTranslation('es', { SALE_VIEW_STATUS_SALE: 'Pedido', COMUN_DATE_IN_DAYS: 'En {{DAYS_VAR}} días' });
  translate.setTranslation('en', { SALE_VIEW_STATUS_SALE: 'Sales order' });
  translate.use('es');
});
afterEach(() => vi.useRealTimers());

@Component({
  imports: [dates.DateMultiFormatPipe, ImageUnsafePipe, NoFalsePipe, selections.SalesStatusPipe, TrueFalsePipe],
  template: `
    <p>
      {{ state() | salesStatus: { otherwise: '' } }}|{{ '2020-05-13' | dateMultiFormat: 'MMMM' }}|{{ 0 | noFalse }}|{{
        1 | trueFalse
      }}
    </p>
    <img [src]="'data:image/*;charset=utf-8;base64,AAAA' | imageUnsafe" alt="" />
  `,
})
class Screen {
  readonly state = signal('sale');
}

it('shows another value and another language at once', async () => {
  const fixture = TestBed.createComponent(Screen);
  const page = fixture.nativeElement as HTMLElement;
  const text = async () => {
    await fixture.whenStable();
    return page.querySelector('p')?.textContent.trim();
  };
  expect(await text()).toBe('Pedido|mayo|--|COMUN_NO');
  expect(page.querySelector('img')?.src).toBe('data:image/*;charset=utf-8;base64,AAAA');
  translate.use('en');
  expect(await text()).toBe('Sales order|May|--|COMUN_NO');
  fixture.componentInstance.state.set('unknown');
  expect(await text()).toBe('|May|--|COMUN_NO');
});

it('tells empty values from others', () => {
  expect([false, null, undefined, 0, NaN, ''].map(noFalse)).toEqual(Array(6).fill('--'));
  const given = ['0', ' ', true, 12.5];
  expect(given.map(noFalse)).toEqual(given);
  expect(noFalseAnswer(translate, '', 'COMUN_NO')).toBe('COMUN_NO');
  expect(noFalseAnswer(translate, 0, '')).toBe('--');
  expect(noFalseAnswer(translate, 7, 'COMUN_NO')).toBe(7);
  expect([true, 1, 'true', null].map((value) => trueFalse(translate, value))).toEqual([
    'COMUN_YES',
    'COMUN_NO',
    'COMUN_NO',
    'COMUN_NO',
  ]);
});

it('takes pictures only from the web, from data and from the app', () => {
  const taken = [
    'https://a.example/x.png',
    'data:image/png;base64,AA',
    'assets/imgs/user-avatar.png',
    './assets/a.svg',
  ];
  expect(taken.map(imageUnsafe)).toEqual(taken);
  const refused = ['javascript:alert(1)', 'data:text/html,x', 'file:///a.png', false as const, undefined];
  expect(refused.map(imageUnsafe)).toEqual(refused.map(() => ''));
});

describe('selection pipes', () => {
  it.each<[keyof typeof selections, unknown, unknown, object?]>([
    ['crmViewRating', '2', 'CRM_VIEW_LABEL_RATING_2'],
    ['crmViewRating', 2, ''],
    ['invoiceStatus', 'Draft', ''],
    ['invoiceStatus', 'constructor', ''],
    ['purchasesQuotationsState', 'to approve', 'PURCHASE_QUOTATIONS_STATUS_TOAPPROVE'],
    ['inventoryStatus', false, ''],
    ['approvalStatus', 'refused', 'refused'],
    ['syncList', 'sale.order', 'CRM_DASHBOARD_LIST_QUOTATIONS'],
    ['syncList', 'res.partner', 'res.partner'],
    ['salesStatus', 'pending', 'pending'],
    ['salesStatus', 'pending', '', { otherwise: '' }],
    ['lang', 'zh_CN', 'CONFIG_LABEL_CH'],
    ['lang', 'zh_CN', 'zh_CN', { without: 'zh_CN' }],
    ['matchState', 'draft', 'TOURNAMENT_STATE_DRAFT'],
    ['matchState', 'draft', '', { without: 'draft' }],
    ['eventUnlimited', 0, 'EVENT_DIALOG_TICKET_LABEL_UNLIMITED'],
    ['eventUnlimited', '0', 'EVENT_DIALOG_TICKET_LABEL_UNLIMITED'],
    ['eventUnlimited', false, 'EVENT_DIALOG_TICKET_LABEL_UNLIMITED'],
    ['eventUnlimited', 25, 25],
    ['eventUnlimited', undefined, undefined],
    ['agencieSize', 1, 1],
    ['agencieSize', '21_plus', 'MELVARO_AGENCIES_SIZE_21_plus'],
    ['zoning', false, '--'],
    ['socialvalue', '', ''],
  ])('%s of %j shows %j', (name, value, shown, options) => {
    const show = selections[name] as (...args: unknown[]) => unknown;
    expect(show(translate, value, options)).toBe(shown);
  });
});

describe('date pipes', () => {
  /** As the server writes a moment of the phone's time. */
  const server = (moment: string) => dayjs(moment).utc().format(SERVER_DATETIME);
  const sent = '2020-05-13 14:05:09';
  beforeEach(() => void vi.stubEnv('TZ', 'America/Guayaquil')); // five hours behind
  afterEach(() => vi.unstubAllEnvs());

  it.each<[keyof typeof dates, dates.DateValue, unknown, string?]>([
    ['dateUtcToLocal', sent, '13/05/2020 09:05 AM'],
    ['dateUtcToLocalOnlyHours', sent, '09:05 AM'],
    ['dataUtcToLocalStandard', sent, '2020-05-13 09:05 AM'],
    ['dateUtcToLocalMultiFormat', sent, '13/05/2020 09:05:09', 'DD/MM/YYYY HH:mm:ss'],
    ['dateUtcToLocalMultiFormat', '2020-05-13', '13/05/2020', 'DD/MM/YYYY'],
    ['dateMultiFormat', '2020-05-13 14:05:09', '2:05 PM', 'h:mm A'],
    ['dateOnlyHours', '2020-05-13 14:05:09', '02:05 PM'],
    ['dateListTop', '2020-05-13 23:59:59', '13 mayo 2020'],
    ['dataUtcToLocalNoHours', '2020-05-13 03:00:00', '13-05-2020'],
    ['dateYear', '2020-05-13 23:59:59', '13/05/2020'],
    ['standardDateFormat', '2020-05-13 14:05:09', '13/05/2020 02:05 PM'],
    ['standardDateFormatNohour', '2020-05-13', '13/05/2020'],
    ['profileDob', '1990-05-13', '13 de may de 1990'],
    ['tournamentDate', '2019-03-04 23:30:00', 'lunes, 4 marzo'],
    ['dateUtcToLocal', false, '--'],
    ['dateYear', 'soon', '--'],
    ['dateFromNow', '', 'COMUN_NEVER'],
    ['dateDaysUntilToday', 0, 'COMUN_DATE_THIS_DAY'],
  ])('%s of %j shows %j', (name, value, shown, pattern) => {
    const show = dates[name] as (...args: unknown[]) => unknown;
    expect(show(translate, value, pattern)).toBe(shown);
  });

  it('gives the date itself without a pattern', () => {
    const [local, utc] = [dates.dateUtcToLocalMultiFormat(translate, sent), dates.dateMultiFormat(translate, sent)];
    expect([local, utc].map((date) => dayjs.isDayjs(date) && date.format(SERVER_DATETIME))).toEqual([
      '2020-05-13 09:05:09',
      sent,
    ]);
    expect(dates.dateMultiFormat(translate, false)).toBe('--');
  });

  it('counts from the clock of the phone', () => {
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2020, 4, 13, 22, 30) });
    expect(dates.dateUtcToLocalFromNow(translate, server('2020-05-13 19:30:00'))).toBe('hace 3 horas');
    expect(dates.dateFromNow(translate, '2020-05-16 22:30:00')).toBe('en 3 días');
    expect(['1990-05-13', '1990-05-14', '1990-12-31'].map((born) => dates.dateAge(translate, born))).toEqual([
      30, 29, 29,
    ]);
    const days = [
      '2020-05-14',
      '2020-05-13',
      '2020-05-12',
      '2020-05-10',
      server('2020-05-13 22:29:00'),
      server('2020-05-14 00:10:00'),
    ];
    expect(days.map((day) => dates.dateDaysUntilToday(translate, day))).toEqual([
      'COMUN_DATE_IN_DAY',
      'COMUN_DATE_THIS_DAY',
      'COMUN_DATE_DAY_BEFORE',
      'COMUN_DATE_DAYS_BEFORE',
      'COMUN_DATE_THIS_DAY',
      'COMUN_DATE_IN_DAY',
    ]);
    expect(dates.dateDaysUntilToday(translate, '2020-06-12')).toBe('En 30 días');
  });

  it('shows all hours of a duration', () => {
    expect([1.5, 0.1, 2.3, 8, 26, 0, false as const].map(dates.duration)).toEqual([
      '1:30',
      '0:6',
      '2:18',
      '8:0',
      '26:0',
      '--',
      '--',
    ]);
  });
});

describe('groups', () => {
  const keys = (values: unknown[], group = groupBy) =>
    group(
      values.map((v) => ({ v })),
      'v',
    ).map(({ key, keycount }) => [key, keycount]);

  it.each<[unknown[], unknown[]]>([
    [
      ['draft', 'done', 'draft'],
      [
        ['draft', 2],
        ['done', 1],
      ],
    ],
    [
      [
        [3, 'Quito'],
        [1, 'Lima'],
        [3, 'Quito'],
      ],
      [
        ['Quito', 2],
        ['Lima', 1],
      ],
    ],
    [
      [[7, 'Doe, John'], 'Doe, John', [3, 5, 8]],
      [
        ['Doe, John', 1],
        ['Doe, John', 1],
        ['3,5,8', 1],
      ],
    ],
    [
      ['b', 10, 2, 10],
      [
        ['2', 1],
        ['10', 2],
        ['b', 1],
      ],
    ],
    [
      [false, 'a', undefined],
      [
        [null, 2],
        ['a', 1],
      ],
    ],
    [
      [
        { id: 1, name: 'Ana' },
        [
          { id: 2, name: 'Ana' },
          { id: 3, name: 'Eva' },
        ],
      ],
      [['Ana', 2]],
    ],
    [['__proto__'], [['__proto__', 1]]],
    [[], []],
  ])('%j', (values, groups) => {
    expect(keys(values)).toEqual(groups);
  });

  it('tells absent, null and false apart only where values count as they stand', () => {
    const records = [{}, { state: null }, { state: false }];
    expect(groupMelvaro(records, 'state').map(({ key }) => key)).toEqual(['undefined', 'null', null]);
    expect(groupBy(records, 'state').map(({ key }) => key)).toEqual([null]);
  });

  it('keeps the records and their order', () => {
    const records = [
      { id: 1, state: 'a' },
      { id: 2, state: 'b' },
      { id: 3, state: 'a' },
    ];
    const [first] = groupMelvaro(records, 'state');
    expect(first).toEqual({ key: 'a', keycount: 2, list: [records[0], records[2]], groupByKey: 'state' });
    expect(first?.list[0]).toBe(records[0]);
  });

  it.each<[unknown, string, string, unknown]>([
    [0, 'sequence', 'approval', 'COMUN_GROUPSBY_INDEFINITE'],
    [0, 'probability', 'task', '0 %'],
    [[5, 'Doe, Ana'], 'user_id', 'sales', 'Doe, Ana'],
    ['sale', 'state', 'sales', 'Pedido'],
    ['posted', 'state', 'payment', 'ACCOUNTING_POSTED'],
    ['odd', 'state', 'invoices', 'odd'],
    ['draft', 'state', 'task', 'draft'],
    ['draft', 'state', 'purchaseorder', 'draft'],
    ['draft', 'stage_id', 'sales', 'draft'],
    [true, 'active', 'event', true],
  ])('the title of %j, grouped by %s in %s, is %j', (value, field, page, title) => {
    expect(groupSeparatorTitle(translate, value, field, page)).toBe(title);
  });

  it('has the state texts as maps', () => {
    const payments = StatusTool.paymentStatus(translate);
    expect(Object.keys(payments)).toEqual(['draft', 'posted', 'sent', 'reconciled']);
    expect([payments.sent, StatusTool.taskStatus(translate)]).toEqual([selections.paymentState(translate, 'sent'), {}]);
  });
});
