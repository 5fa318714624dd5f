import { Component, CUSTOM_ELEMENTS_SCHEMA, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { PendingRequest } from '@app/core/pending-request';
import { OutcomeComponent } from './outcome.component';

@Component({
  imports: [OutcomeComponent],
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  template: `
    <div class="ion-page">
      <input class="amount" />
      <input class="file" type="file" />
      <app-code-field><input class="code" /></app-code-field>
      <button class="all" role="checkbox" aria-checked="false">All</button>
      <app-outcome [sending]="paying" />
      <button class="btn" (click)="paying.failure.set('Too much')">Pay</button>
    </div>
    <div class="ion-page"><input class="other" /></div>
  `,
})
class Page {
  readonly paying = { waiting: new PendingRequest(), failure: signal('') };
}

it('shows the error until the user changes something, and again after the next tap on the button', () => {
  const fixture = TestBed.createComponent(Page);
  const page = fixture.nativeElement as HTMLElement;
  document.body.append(page);
  const says = (does: 'input' | 'click', where: string) => {
    // With `detail: 1` this counts as a new tap. Otherwise, just after a dialog of an earlier test opened, it would be ignored as part of a
    // double tap.
    page.querySelector(where)!.dispatchEvent(new MouseEvent(does, { bubbles: true, detail: 1 }));
    fixture.detectChanges();
    return page.querySelector('[role=alert]')?.textContent ?? '';
  };
  fixture.detectChanges();
  expect(says('click', '.btn')).toBe('Too much');
  for (const where of ['.other', '.file', '.code']) expect(says('input', where), where).toBe('Too much');
  expect(says('input', '.amount')).toBe('');
  expect(says('click', '.amount')).toBe('');
  expect(says('click', '.btn')).toBe('Too much');
  expect(says('click', '.all')).toBe('');
  expect(says('click', '.btn')).toBe('Too much');
});
