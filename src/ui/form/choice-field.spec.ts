import { Component, signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { FormField, form, validate } from '@angular/forms/signals';
import { provideTranslateService } from '@ngx-translate/core';
import { Pages } from '../../navigation/pages';
import { provideIonic } from '../../navigation/provide-ionic';
import { eventually } from '../../testing/eventually';
import { ChoiceField } from './choice-field';
import type { Option } from './choice-window';

@Component({
  imports: [ChoiceField, FormField],
  template: `
    <app-choice-field label="City *" [options]="cities" [formField]="editor.city" />
    @if (here()) {
      <app-choice-field label="People" [options]="search" [known]="[[4, 'Eva'], false]" [formField]="editor.people" />
    }
  `,
})
class Editor {
  readonly cities: Option[] = [
    [1, 'Quito'],
    [2, 'Bogotá'],
    [3, 'Medellín'],
  ];
  readonly data = signal<{ city: number | false; people: number[] }>({ city: 2, people: [4] });
  readonly here = signal(true);
  readonly editor = form(this.data, (path) =>
    validate(path.city, ({ value }) => (value() ? undefined : { kind: 'missing' })),
  );
  readonly search = (text: string): Promise<Option[]> =>
    Promise.resolve([
      [4, 'Eva'],
      [5, `Ana ${text}`],
      [6, `Luis ${text}`],
    ]);
}

let fixture: ComponentFixture<Editor>;
const data = () => fixture.componentInstance.data();

const texts = (selector: string) =>
  [...document.querySelectorAll(selector)].map(({ textContent }) => textContent.trim());
const shown = () => [...document.querySelectorAll('ion-select')].map(({ selectedText }) => selectedText);
const offered = (options: string[]) => eventually(() => expect(texts('.option')).toEqual(options));
const closed = () => eventually(() => expect(document.querySelector('ion-modal')).toBeNull());

function tap(selector: string, text = ''): Promise<void> {
  return eventually(() => {
    const target = [...document.querySelectorAll<HTMLElement>(selector)].find((element) =>
      element.textContent.includes(text),
    );
    expect(target, `${selector} ${text}`).toBeDefined();
    target!.click();
  });
}

function search(text: string): void {
  document.querySelector('ion-searchbar')!.dispatchEvent(new CustomEvent('ionInput', { detail: { value: text } }));
}

beforeEach(async () => {
  TestBed.configureTestingModule({
    providers: [provideIonic({ animated: false }), provideTranslateService(), { provide: Pages, useValue: {} }],
  });
  fixture = TestBed.createComponent(Editor);
  document.body.append(fixture.nativeElement as Node);
  await eventually(() => expect(shown()).toEqual(['Bogotá', 'Eva']));
});

describe('the choice field', { timeout: 20_000 }, () => {
  it('chooses one of a list, found without its accents, or none', async () => {
    await tap('ion-select');
    await offered(['Bogotá', 'Quito', 'Medellín']);
    search('medellin');
    await offered(['Medellín']);
    await tap('.option');
    await closed();
    expect(data().city).toBe(3);
    expect(fixture.componentInstance.editor.city().touched()).toBe(true);

    await tap('ion-select');
    await tap('ion-modal ion-button', 'COMUN_BTN_CLEAR');
    await closed();
    expect(data().city).toBe(false);

    const select = document.querySelector('ion-select')!;
    select.dispatchEvent(new CustomEvent('ionBlur'));
    await new Promise(requestAnimationFrame);
    expect(select.matches('.ion-invalid.ion-touched')).toBe(true);
  });

  it('shows that something is chosen also while its name is missing', async () => {
    fixture.componentInstance.data.set({ city: false, people: [4, 9] });
    await eventually(() => expect(shown()).toEqual(['', 'Eva, --']));
  });

  it('chooses several that a search on the server finds, once they are confirmed', async () => {
    const people = 'app-choice-field:last-of-type ion-select';
    await tap(people);
    await tap('.option', 'Ana');
    await tap('ion-modal ion-buttons ion-button'); // closes without a result
    await closed();
    expect(data().people).toEqual([4]);

    await tap(people);
    await offered(['Eva', 'Ana', 'Luis']);
    search('García');
    await tap('.option', 'Ana García');
    search('Mora');
    await tap('.option', 'Luis Mora');
    await tap('.option', 'Eva');
    await tap('ion-modal ion-button', 'COMUN_BTN_OK');
    await closed();
    expect(data().people).toEqual([5, 6]);
    await eventually(() => expect(shown()[1]).toBe('Ana García, Luis Mora'));

    // made anew, as on coming back to a step of a form
    fixture.componentInstance.here.set(false);
    await eventually(() => expect(shown()).toHaveLength(1));
    fixture.componentInstance.here.set(true);
    await eventually(() => expect(shown()[1]).toBe('Ana García, Luis Mora'));
  });
});
