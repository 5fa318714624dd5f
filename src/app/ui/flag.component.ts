import { Component, computed, input, linkedSignal } from '@angular/core';

/** The round flag of a country, by its two-letter code. An unknown country is a dashed ring. */
@Component({
  selector: 'app-flag',
  host: { class: 'flag', '[class.unknown]': '!code()', 'aria-hidden': 'true' },
  template: `
    @if (hasImage()) {
      <img [src]="'assets/flags/' + code() + '.svg'" alt="" loading="lazy" decoding="async" (error)="hasImage.set(false)" />
    } @else {
      {{ code() }}
    }
  `,
})
export class FlagComponent {
  readonly country = input<string | null>();
  readonly code = computed(() => /^[a-z]{2}$/i.exec(this.country()?.trim() ?? '')?.[0].toLowerCase());
  readonly hasImage = linkedSignal(() => !!this.code());
}
