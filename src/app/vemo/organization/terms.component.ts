import { Component, inject, input } from '@angular/core';
import { EMPTY } from 'rxjs';
import { Loaded } from '@app/core/loaded';
import type { Country } from '@app/records/lists';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { TextComponent } from '@app/ui/text.component';
import { type Agreement, OrganizationService } from './organization.service';

/** What the chosen country has a business agree to. Nobody waits for it, and without it the platform keeps its own. */
export function getTermsAndCond(chosen: () => Country | undefined): Loaded<Agreement> {
  const organizations = inject(OrganizationService);
  const ask = () => {
    const country = chosen();
    return country ? organizations.getTermsAndCondition(country._id, 'terms_and_cond') : EMPTY;
  };
  return new Loaded<Agreement>(ask, { params: chosen });
}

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
