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
  native().dispatchEvent(new Event('blur'));
  expect(field.value()).toBe('2030-03-15 01:30:12'); // it was only looked at
  pick('2030-03-14T21:00');
  expect(field.value()).toBe('2030-03-15 02:00:00');
  pick('');
  expect(field.value()).toBe(false);
});

it('takes nothing over while a date is half typed, and shows what it holds once the field is left', () => {
  const fixture = TestBed.createComponent(DateField);
  const field = fixture.componentInstance;
  field.value.set('2026-03-15');
  fixture.detectChanges();
  const native = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  const type = (value: string, event: 'change' | 'blur') => {
    native.value = value;
    native.dispatchEvent(new Event(event));
    fixture.detectChanges();
    return [native.value, field.value()];
  };
  native.value = '2030-03-15';
  native.dispatchEvent(new Event('change')); // the next key is quicker than the screen
  expect(type('0002-05-03', 'change')).toEqual(['0002-05-03', '2030-03-15']);
  expect(type('0020-05-03', 'blur')).toEqual(['2030-03-15', '2030-03-15']);
  expect(type('', 'blur')).toEqual(['', false]);
});
