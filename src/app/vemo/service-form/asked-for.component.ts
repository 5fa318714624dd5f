import { Component, computed, input } from '@angular/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { DownloadsComponent } from '@app/ui/downloads.component';
import { FactsComponent } from '@app/ui/facts.component';
import type { ServiceRequestRecord } from '@app/records/services';
import { askedFor, documentsOf } from './asked-for';

/** What a business asked for when it sent a request, with its documents. */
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
  /** Labels of what stands elsewhere on the page. */
  readonly without = input<readonly string[]>([]);

  readonly facts = computed(() => askedFor(this.request(), this.without()));
  readonly documents = computed(() => documentsOf(this.request()).map(({ name, mediaURL }) => ({ name, address: mediaURL })));
  /** Of an old request nothing may be left but its quotes. */
  protected readonly isKnown = computed(() => !!this.documents().length || this.facts().some(({ value }) => value));
}
