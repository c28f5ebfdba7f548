/*
 * Renders `CommentView` with the false that Odoo sends for empty fields, and checks the text that
 * a reader sees.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { CommentView } from './comment';

it('a comment without author and body does not read "false"', async () => {
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const fixture = TestBed.createComponent(CommentView);
  // `setInput` does not check types, so false can stand where `PostComment` declares a string.
  fixture.componentRef.setInput('comment', {
    id: 1,
    author: { name: false },
    body: false,
    date: '2026-01-05 10:00:00',
  });
  await fixture.whenStable();
  // The matches come in document order: the name first, then the body.
  const parts = (fixture.nativeElement as HTMLElement).querySelectorAll('b, app-written');
  expect([...parts].map(({ textContent }) => textContent)).toEqual(['--', '']);
});
