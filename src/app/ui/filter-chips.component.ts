import { Component, input } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import type { MarketFilter } from './market-filter';

/** The row above a list: the chip that sorts it (as content), then the filters. A tap on a chosen value removes it. */
@Component({
  selector: 'app-filter-chips',
  imports: [IonIcon, NotTranslatePipe],
  host: { class: 'chips' },
  styles: `
    :host {
      flex: none;
      border-bottom: var(--zg-hair);
      background: var(--zg-page);
    }
  `,
  template: `
    <ng-content />
    @for (chip of filter().chips; track chip.value ?? chip.kind) {
      <button class="chip" type="button" [class.on]="chip.value" (click)="filter().tap(chip)">
        {{ chip.text | notTranslate }}
        @if (chip.value) {
          <ion-icon name="close-outline" class="xs" aria-hidden="true" />
          <span class="heard">{{ 'remove' | notTranslate }}</span>
        }
      </button>
    }
    @if (filter().isForRequirements) {
      <button class="chip" type="button" (click)="filter().rfqFilter()">{{ 'all-filters' | notTranslate }}</button>
    }
    @if (filter().isSet) {
      <button class="chip" type="button" (click)="filter().clearAll()">{{ 'clear-all' | notTranslate }}</button>
    }
  `,
})
export class FilterChipsComponent {
  readonly filter = input.required<MarketFilter>();
}
