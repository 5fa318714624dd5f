import { Component, computed, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { translate } from '@app/core/words';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { FlagComponent } from './flag.component';

export interface LaneEnd {
  /** The port, or the country if the port is unknown. Without a name, any country will do. */
  name?: string | null;
  /** The two-letter code. */
  country?: string | null;
  /** A second line: the country of a port, "left 3rd Jan". */
  note?: string | null;
  /** How many further countries there are. */
  more?: number;
  /** The label of this end in a form: "Port of loading". */
  label?: string;
}

/**
 * The route of goods from origin to destination. "across" goes from left to right, "row" is a single line, and "up" has
 * a button for each end, one below the other.
 */
@Component({
  selector: 'app-lane',
  imports: [FlagComponent, IonIcon, NotTranslatePipe],
  host: {
    '[class.lane]': 'look() === "across"',
    '[class.lane-row]': 'look() === "row"',
    '[class.lane-up]': 'look() === "up"',
    '[attr.role]': 'look() === "up" ? null : "img"',
    '[attr.aria-label]': 'look() === "up" ? null : sentence()',
  },
  template: `
    @switch (look()) {
      @case ('across') {
        <div class="lane-track">
          <app-flag [country]="from()?.country" [class.place]="from()?.name" />
          <span class="lane-line" [class.open]="!from()?.name" [class.open-end]="!to()?.name">
            <ion-icon [name]="icon()" aria-hidden="true" /> {{ when() }}
          </span>
          <app-flag [country]="to()?.country" [class.place]="to()?.name" />
        </div>
        <div class="lane-ends">
          @for (end of [from(), to()]; track $index) {
            <span>
              {{ end?.name || ('any-country' | notTranslate) }}
              @if (end?.note) {
                <small>{{ end?.note }}</small>
              }
              @if (end?.more) {
                <small>{{ moreCountries(end?.more) }}</small>
              }
            </span>
          }
        </div>
      }
      @case ('row') {
        <app-flag [country]="from()?.country" [class.place]="from()?.name" />
        <span>{{ from()?.name || ('any-country' | notTranslate) }}</span>
        <i><ion-icon [name]="icon()" aria-hidden="true" /></i>
        <app-flag [country]="to()?.country" [class.place]="to()?.name" />
        <span>{{ to()?.name || ('any-country' | notTranslate) }}</span>
      }
      @case ('up') {
        @for (side of sides; track side) {
          @let end = side === 'from' ? from() : to();
          <button type="button" (click)="pick.emit(side)">
            <app-flag [country]="end?.country" [class.place]="end?.name" />
            <span class="grow">
              <small>{{ end?.label ?? (side | notTranslate) }}</small>
              <b [class.dim]="!end?.name">{{ end?.name || ('Choose' | notTranslate) }}</b>
            </span>
            <ion-icon name="chevron-forward-outline" class="s go-i" aria-hidden="true" />
          </button>
        }
        <span class="mode"><ion-icon [name]="icon()" aria-hidden="true" /></span>
      }
    }
  `,
})
export class LaneComponent {
  readonly from = input<LaneEnd | null>();
  readonly to = input<LaneEnd | null>();
  /** The mode of transport. Anything but air, road and rail counts as sea. */
  readonly mode = input<string | null>();
  /** One short fact: "by 15th Jan", "18 days". */
  readonly when = input<string | null>();
  readonly look = input<'across' | 'row' | 'up'>('across');
  readonly pick = output<'from' | 'to'>();

  readonly sides = ['from', 'to'] as const;
  private readonly modeKey = computed(() => /air|road|rail/.exec(this.mode()?.toLowerCase() ?? '')?.[0] ?? 'sea');
  readonly icon = computed(() => 'mode-' + this.modeKey());

  moreCountries(count = 0): string {
    return translate(count === 1 ? '+ 1 country' : '+ {count} countries', { count });
  }

  /** The route as a sentence for screen readers. */
  sentence(): string {
    const end = (e?: LaneEnd | null) =>
      [e?.name || translate('any-country'), e?.note, e?.more && this.moreCountries(e.more)].filter(Boolean).join(', ');
    const lane = translate('From {from} to {to}, {way}', {
      from: end(this.from()),
      to: end(this.to()),
      way: translate('by ' + this.modeKey()),
    });
    return this.when() ? `${lane}, ${this.when()}` : lane;
  }
}
