import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { SERVER_DATETIME, dayjs } from '../dates';
import { provideIonic } from '../navigation/provide-ionic';
import { EventCalendar } from './event-calendar';

let page: ComponentFixture<EventCalendar>;
const element = () => page.nativeElement as HTMLElement;
const texts = (selector: string) =>
  [...element().querySelectorAll(selector)].map(({ textContent }) => textContent.trim());

/** From and until an hour of this phone, so many days from now. */
const event = (name: string, days: number, from: string, until: string, lasts = 0) => {
  const at = (day: number, time: string) =>
    dayjs(`${dayjs().add(day, 'day').format('YYYY-MM-DD')} ${time}`)
      .utc()
      .format(SERVER_DATETIME);
  return { id: Math.random(), name, date_begin: at(days, from), date_end: at(days + lasts, until) };
};

async function show(...events: object[]): Promise<void> {
  TestBed.configureTestingModule({
    providers: [provideIonic(), provideTranslateService({ fallbackLang: 'en', lang: 'en' })],
  });
  page = TestBed.createComponent(EventCalendar);
  page.componentRef.setInput('events', events);
  await page.whenStable();
}

async function tap(label: string): Promise<void> {
  [...element().querySelectorAll('button')]
    .find((button) => (button.getAttribute('aria-label') ?? button.textContent).includes(label))!
    .click();
  await page.whenStable();
}

const countOn = (days: number) => {
  const name = dayjs().locale('en').add(days, 'day').format('dddd, D MMMM');
  return element().querySelector(`[aria-label^="${name}"] .number`)?.textContent;
};

it('puts the events of the day together by the hour, in the order of the list', async () => {
  await show(
    event('Breakfast', 0, '09:15', '10:00'),
    event('Dinner', 0, '21:00', '22:00'),
    event('Coffee', 0, '09:45', '10:00'),
  );
  expect(texts('h3')).toEqual(['09:00 am', '09:00 pm']);
  expect(texts('ion-list h2')).toEqual(['Breakfast', 'Coffee', 'Dinner']);
});

it('counts an event on each of its days, but not on one that begins as it ends', async () => {
  await show(
    event('Congress', 0, '10:00', '00:00', 2),
    ...Array.from({ length: 11 }, () => event('Talk', 1, '09:00', '10:00')),
  );
  expect([countOn(0), countOn(1), countOn(2)]).toEqual(['1', '10+', '']);
});

it('is not stalled by an event that ends in the year 9999', { timeout: 5000 }, async () => {
  await show({ ...event('Typing error', 0, '10:00', '11:00'), date_end: '9999-12-31 12:00:00' });
  expect([countOn(0), countOn(1)]).toEqual(['1', '1']);
});

it('leaves the chosen day alone when another period is shown, and shows it again in the other view', async () => {
  await show(event('Talk', 0, '09:00', '10:00'));
  const title = texts('.bar h2');
  await tap('COMUN_NEXT');
  expect(texts('.bar h2')).not.toEqual(title);
  expect(texts('ion-list h2')).toEqual(['Talk']);
  await tap('EVENT_CALENDAR_WEEK');
  expect(texts('.day')).toHaveLength(7);
  expect(element().querySelector('.day[aria-pressed=true][aria-current=date]')).not.toBeNull();
});

it('lists what lasts all day first and without a time, each event in its colour, and marks the day', async () => {
  await show(
    { ...event('Talk', 0, '09:00', '10:00'), color: 4 },
    { ...event('Fair', 0, '10:00', '18:00'), allDay: true },
  );
  expect(texts('h3')).toEqual(['AllDay', '09:00 am']);
  expect(texts('app-list-row .numbers')).toEqual(['', '09:00 am']);
  expect(texts('.color-4 h2')).toEqual(['Talk']);
  expect([...element().querySelectorAll('.primary')].map((day) => day.getAttribute('aria-current'))).toEqual(['date']);
});

it('lists the events of a disabled day without choosing it', async () => {
  await show(event('Talk', 1, '09:00', '10:00'));
  page.componentRef.setInput('markDisabled', (day: Date) => dayjs(day).isAfter(dayjs()));
  await page.whenStable();
  await tap(dayjs().locale('en').add(1, 'day').format('dddd, D MMMM'));
  expect(texts('ion-list h2')).toEqual(['Talk']);
  expect(element().querySelector('.day[aria-pressed=true]')?.getAttribute('aria-current')).toBe('date');
});
