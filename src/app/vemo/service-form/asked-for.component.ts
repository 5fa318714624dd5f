import { Component, computed, input } from '@angular/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { DownloadsComponent } from '@app/ui/downloads.component';
import { FactsComponent } from '@app/ui/facts.component';
import type { ServiceRequestRecord } from '@app/records/services';
import { requestFacts, documentsOf } from './request-facts';

/** The details of a service request, with its documents. */
@Component({
  selector: 'app-asked-for',
  imports: [DownloadsComponent, FactsComponent, NotTranslatePipe],
  host: { '[class.sec]': 'isKnown()' },
  template: `
    @if (isKnown()) {
      <div class="sec-h">
        <h2>{{ 'what-you-asked-for' | notTranslate }}</h2>
      </div>
      <app-facts [facts]="facts()" />
      @if (documents().length) {
        <app-downloads [files]="documents()" />
      }
    }
  `,
})
export class AskedForComponent {
  readonly request = input.required<ServiceRequestRecord>();
  /** The labels of details that the page shows elsewhere. */
  readonly hiddenLabels = input<readonly string[]>([]);

  readonly facts = computed(() => requestFacts(this.request(), this.hiddenLabels()));
  readonly documents = computed(() => documentsOf(this.request()).map(({ name, mediaURL }) => ({ name, address: mediaURL })));
  /** False for old requests of which only the quotes are left. */
  protected readonly isKnown = computed(() => !!this.documents().length || this.facts().some(({ value }) => value));
}
