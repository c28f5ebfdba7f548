import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { SERVER_DATETIME, dayjs } from '../../dates';
import { DateField } from './date-field';

beforeEach(() => TestBed.configureTestingModule({ providers: [provideTranslateService()] }));
afterEach(() => {
  vi.unstubAllEnvs();
  vi.restoreAllMocks();
});

it('keeps a day the same everywhere, and a time in UTC', () => {
  vi.stubEnv('TZ', 'America/Guayaquil'); // five hours behind
  const fixture = TestBed.createComponent(DateField);
  const field = fixture.componentInstance;
  const native = () => (fixture.detectChanges(), (fixture.nativeElement as HTMLElement).querySelector('input')!);
  const shown = () => (fixture.nativeElement as HTMLElement).querySelector('ion-input')!.value;
  const pick = (value: string) => {
    native().value = value;
    native().dispatchEvent(new Event('change'));
    fixture.detectChanges();
  };

  field.value.set('2030-03-15');
  expect([native().value, shown()]).toEqual(['2030-03-15', '15/03/2030']);
  pick('2030-03-16');
  expect(field.value()).toBe('2030-03-16');

  fixture.componentRef.setInput('time', true);
  field.value.set('2030-03-15 01:30:12');
  expect([native().value, shown()]).toEqual(['2030-03-14T20:30', '14/03/2030 20:30']);
  native().dispatchEvent(new Event('blur'));
  expect(field.value()).toBe('2030-03-15 01:30:12'); // it was only looked at
  pick('2030-03-14T21:00');
  expect(field.value()).toBe('2030-03-15 02:00:00');
  pick('');
  expect(field.value()).toBe(false);
});

it('understands a date as people type it, and says what is none', () => {
  const fixture = TestBed.createComponent(DateField);
  const field = fixture.componentInstance;
  fixture.detectChanges();
  const box = (fixture.nativeElement as HTMLElement).querySelector('ion-input')!;
  const type = (text: string) => {
    box.value = text;
    box.dispatchEvent(new CustomEvent('ionInput', { detail: { value: text } }));
    fixture.detectChanges();
    const value = field.value(); // counts before the field is left: a button that is clicked next may wait for it
    box.dispatchEvent(new CustomEvent('ionBlur'));
    fixture.detectChanges();
    return [box.value, value];
  };
  for (const text of ['5/3/2031', '05032031', '050331', ' 5-3-31 ', '05.03.2031 10:30', '2031-03-05 10:30 AM']) {
    field.value.set('2026-01-15');
    expect(type(text), text).toEqual(['05/03/2031', '2031-03-05']);
  }
  for (const text of ['31/02/2031', '3/15/2031', '5/3', '5/3/203', '1/12031', 'mañana']) {
    expect(type(text), text).toEqual([text, '2031-03-05']);
  }
  expect(type('')).toEqual(['', false]);

  fixture.componentRef.setInput('time', true);
  expect(type('5/3/2031')).toEqual(['5/3/2031', false]);
  const evening = dayjs('2031-03-05 21:05').utc().format(SERVER_DATETIME);
  for (const text of ['5/3/2031 21:05', '2031-03-05 09:05 PM'])
    expect(type(text)).toEqual(['05/03/2031 21:05', evening]);

  const calendar = (fixture.nativeElement as HTMLElement).querySelector<HTMLInputElement>('input.icon')!;
  const open = (text: string) => {
    type(text);
    calendar.click();
    return [calendar.type, calendar.value];
  };
  expect(open('6/3/31 7:30')).toEqual(['datetime-local', '2031-03-06T07:30']);
  expect(open('6/3')).toEqual(['date', '']);
});

it('leaves a tap to the picker of a phone', () => {
  vi.spyOn(globalThis, 'matchMedia').mockReturnValue({ matches: false } as MediaQueryList);
  const fixture = TestBed.createComponent(DateField);
  fixture.detectChanges();
  const native = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  expect(native.dispatchEvent(new MouseEvent('mousedown', { cancelable: true }))).toBe(true);
});
