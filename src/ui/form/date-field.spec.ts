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

it('takes over what was typed once the field is left, a short year as one of this century', () => {
  const fixture = TestBed.createComponent(DateField);
  const field = fixture.componentInstance;
  field.value.set('2026-03-15');
  fixture.detectChanges();
  const native = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  const type = (value: string, event: 'change' | 'blur') => {
    native.dispatchEvent(new KeyboardEvent('keydown', { key: '3' }));
    native.value = value;
    native.dispatchEvent(new Event(event));
    fixture.detectChanges();
    return [native.value, field.value()];
  };
  expect(type('2026-05-15', 'change')).toEqual(['2026-05-15', '2026-03-15']); // a date on the way to another
  expect(type('0030-05-03', 'blur')).toEqual(['2030-05-03', '2030-05-03']);
  for (const half of ['0002-05-03', '0203-05-03']) {
    expect(type(half, 'blur')).toEqual(['2030-05-03', '2030-05-03']);
  }
  expect(type('', 'blur')).toEqual(['', false]);
});
