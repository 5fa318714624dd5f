import { Component, input } from '@angular/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { TextComponent } from '@app/ui/text.component';
import type { Agreement } from './organization.service';

/** The agreement that a page asks for, folded until somebody wants to read it. Nothing while there is none. */
@Component({
  selector: 'app-terms',
  imports: [NotTranslatePipe, TextComponent],
  styles: `
    details {
      margin: 12px 0;
      font: var(--zg-t-s);
      color: var(--zg-ink-2);
    }
    summary {
      padding: 13px 0;
      font-weight: 600;
      color: var(--zg-accent);
      cursor: pointer;
      &::first-letter {
        text-transform: uppercase;
      }
    }
  `,
  template: `@if (terms()?.description; as text) {
    <details>
      <summary>{{ 'terms-and-conditions' | notTranslate }}</summary>
      <app-text [hosted]="text" />
    </details>
  }`,
})
export class TermsComponent {
  readonly terms = input<Agreement>();
}
