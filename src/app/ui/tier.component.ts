import { Component, computed, input } from '@angular/core';
import { tierName } from '@app/core/names';

const TIERS = ['basic', 'silver', 'gold', 'platinum'];

/** The tier of a business: its rank as bars, and its name. Empty without a tier. */
@Component({
  selector: 'app-tier',
  host: { '[class]': '"tier " + key()' },
  template: `@if (name()) {
    @if (key()) {
      <span aria-hidden="true"><b></b><b></b><b></b><b></b></span>
    }
    {{ shown() }}
  }`,
})
export class TierComponent {
  readonly name = input<string | null>();
  readonly shown = computed(() => tierName(this.name()));
  readonly key = computed(() => TIERS.find(t => this.name()?.toLowerCase().startsWith(t)) ?? '');
}
