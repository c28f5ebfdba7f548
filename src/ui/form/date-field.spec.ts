import { TestBed } from '@angular/core/testing';
import { DateField } from './date-field';

afterEach(() => vi.unstubAllEnvs());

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
  pick('2030-03-14T21:00');
  expect(field.value()).toBe('2030-03-15 02:00:00');
  pick('');
  expect(field.value()).toBe(false);
});
