import { Component, input } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { translate } from '@app/core/words';

/** A rating of one to five stars. With `choose` the user can change it. */
@Component({
  selector: 'app-stars',
  imports: [IonIcon],
  styles: `
    :host,
    span {
      display: inline-flex;
      color: var(--zg-accent);
    }
    button {
      width: 48px;
      height: 48px;
      display: grid;
      place-items: center;
      border-radius: var(--zg-r-m);
      &:first-child {
        margin-left: -8px;
      }
    }
    button ion-icon {
      font-size: 32px;
    }
    [name='star-outline'] {
      color: var(--zg-line-field);
    }
  `,
  template: `
    @if (choose()) {
      <span role="radiogroup" [attr.aria-label]="label()">
        @for (place of stars; track place) {
          <button
            type="button"
            role="radio"
            [attr.aria-checked]="place === value()"
            [attr.aria-label]="ratingText(place)"
            (click)="choose()?.(place)"
          >
            <ion-icon [name]="icon(place)" aria-hidden="true" />
          </button>
        }
      </span>
    } @else {
      <span role="img" [attr.aria-label]="ratingText(value() ?? 0)">
        @for (place of stars; track place) {
          <ion-icon class="xs" [name]="icon(place)" aria-hidden="true" />
        }
      </span>
    }
  `,
})
export class StarsComponent {
  readonly value = input<number | null>();
  /** What is rated, for screen readers. */
  readonly label = input<string | null>();
  readonly choose = input<(stars: number) => unknown>();

  readonly stars = [1, 2, 3, 4, 5];

  ratingText(count: number): string {
    return translate('stars-of-five', { count });
  }
  icon(place: number): string {
    const filledPart = (this.value() ?? 0) - place + 1;
    if (filledPart >= 0.75) return 'star';
    return filledPart >= 0.25 ? 'star-half' : 'star-outline';
  }
}
