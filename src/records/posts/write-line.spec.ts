import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { provideIonic } from '../../navigation/provide-ionic';
import { WriteLine } from './write-line';

it('sends what was written once, keeps it when that fails, and what was written meanwhile', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  TestBed.configureTestingModule({ providers: [provideIonic(), provideTranslateService()] });
  const answers: { resolve(): void; reject(error: Error): void }[] = [];
  const send = vi.fn((_: string) => new Promise<void>((resolve, reject) => answers.push({ resolve, reject })));
  const line = TestBed.createComponent(WriteLine);
  line.componentRef.setInput('send', send);
  await line.whenStable();
  const element = line.nativeElement as HTMLElement;
  const area = element.querySelector('textarea')!;
  const settle = async () => {
    await new Promise((resolve) => setTimeout(resolve));
    await line.whenStable();
  };
  const write = (text: string) => {
    area.value = text;
    area.dispatchEvent(new Event('input'));
  };
  const enter = (more: KeyboardEventInit = {}) =>
    area.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', cancelable: true, ...more }));

  write(' \n');
  enter();
  write('Hola');
  enter({ isComposing: true });
  enter({ shiftKey: true });
  await settle();
  expect(send).not.toHaveBeenCalled();

  expect(enter()).toBe(false);
  enter();
  await settle();
  answers[0]!.reject(new Error('gone'));
  await settle();
  expect(area.value).toBe('Hola');
  expect(element.querySelector('[role=alert]')).not.toBeNull();

  enter();
  await settle();
  write('Hola, Ana');
  answers[1]!.resolve();
  await settle();
  expect(area.value).toBe(', Ana');
  expect(element.querySelector('[role=alert]')).toBeNull();
  expect(send.mock.calls).toEqual([['Hola'], ['Hola']]);
});
