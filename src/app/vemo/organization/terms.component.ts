import { Component, inject, input } from '@angular/core';
import { EMPTY } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import type { Country } from '@app/records/lists';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { TextComponent } from '@app/ui/text.component';
import { type Agreement, OrganizationService } from './organization.service';

/** The terms and conditions of the chosen country. The form can be sent before they have loaded. */
export function getTermsAndCond(getCountry: () => Country | undefined): LoadedRecord<Agreement> {
  const organizations = inject(OrganizationService);
  const load = () => {
    const country = getCountry();
    return country ? organizations.getTermsAndCondition(country._id, 'terms_and_cond') : EMPTY;
  };
  return new LoadedRecord<Agreement>(load, { params: getCountry });
}

/** The terms and conditions of a form, collapsed until the user opens them. Empty while there are none. */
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
