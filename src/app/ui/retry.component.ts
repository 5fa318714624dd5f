import { Component, input, output } from '@angular/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** Replaces a part of a page that did not load. It keeps the height of the missing content, so that other parts don't move. */
@Component({
  selector: 'app-retry',
  imports: [NotTranslatePipe],
  host: { role: 'alert', '[style.min-height.px]': 'height()' },
  template: `
    <span class="dim">{{ 'did-not-load' | notTranslate }}</span>
    <button class="link" type="button" (click)="retry.emit()">{{ 'Try again' | notTranslate }}</button>
  `,
  styles: `
    :host {
      display: grid;
      place-content: center;
      justify-items: center;
      border-radius: var(--zg-r-m);
      background: var(--zg-wash);
    }
  `,
})
export class RetryComponent {
  readonly height = input(96);
  readonly retry = output<void>();
}
