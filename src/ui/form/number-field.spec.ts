import { TestBed } from '@angular/core/testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { NumberField, typedNumber } from './number-field';

it.each<[string, number | null]>([
  ['50,5', 50.5],
  ['50.5', 50.5],
  ['-,5', -0.5],
  ['7,', 7],
  ['1.234,50', 1234.5],
  ['1,234.50', 1234.5],
  ['1.234.567', 1234567],
  ['1 200', 1200],
  [' ', null],
  ['1,2,3', NaN],
  ['-', NaN],
  ['1e3', NaN],
])('takes "%s" for %s', (typed, number) => expect(typedNumber(typed)).toBe(number));

it.each([
  ['1,500', NaN],
  ['-12.345', NaN],
  ['0,500', 0.5],
  ['1.5000', 1.5],
  ['1500', 1500],
  ['1,500.00', 1500],
])('asks back what may mean two numbers: "%s" is %s', (typed, value) => {
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const fixture = TestBed.createComponent(NumberField);
  const field = () => (fixture.detectChanges(), (fixture.nativeElement as HTMLElement).querySelector('ion-input')!);
  fixture.componentInstance.value.set(1.234); // as the server has it, which is clear
  expect(field().className).not.toContain('invalid');
  field().dispatchEvent(new CustomEvent('ionInput', { detail: { value: typed } }));
  field().dispatchEvent(new CustomEvent('ionBlur'));
  expect(fixture.componentInstance.value()).toBe(value);
  expect([field().value, field().matches('.ion-invalid')]).toEqual(
    Number.isNaN(value) ? [typed, true] : [`${value}`, false],
  );
});

it.each([
  ['1,500', '1500 or 1.50'],
  ['1.234', '1234 or 1.2340'],
])('offers for "%s" two texts that are clear: %s', (typed, hint) => {
  TestBed.configureTestingModule({ providers: [provideTranslateService({ lang: 'en' })] });
  TestBed.inject(TranslateService).setTranslation('en', { COMUN_NUMBER_UNCLEAR: '{{whole}} or {{decimal}}' });
  const fixture = TestBed.createComponent(NumberField);
  fixture.detectChanges();
  const field = (fixture.nativeElement as HTMLElement).querySelector('ion-input')!;
  field.dispatchEvent(new CustomEvent('ionInput', { detail: { value: typed } }));
  fixture.detectChanges();
  expect(field.errorText).toBe(hint);
});
