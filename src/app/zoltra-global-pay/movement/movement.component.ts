import { Component, computed, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import type { CashTransaction } from '@app/records/wallet';
import { StatusComponent } from '@app/ui/status.component';
import { TileComponent } from '@app/ui/tile.component';
import { movementOf } from './movement';

/**
 * A transaction as a row of a `list`: the other party, the direction and the payment method. Its status shows only until it is completed.
 *
 *   <app-movement [transaction]="transaction" [currency]="currency" (opened)="…" />
 */
@Component({
  selector: 'app-movement',
  imports: [IonIcon, StatusComponent, TileComponent],
  styles: `
    button {
      display: flex;
      gap: 12px;
      width: 100%;
      text-align: start;
    }
    /* Each line wraps by itself where a phone is too narrow for both ends. */
    .ends {
      display: flex;
      flex-wrap: wrap;
      justify-content: space-between;
      align-items: flex-start;
      gap: 0 12px;
      > :first-child {
        flex: 1 1 96px;
        min-width: 0;
        overflow-wrap: anywhere;
      }
      > :last-child {
        margin-inline-start: auto;
      }
      > small:first-child {
        flex-basis: auto;
      }
    }
    .sign {
      display: grid;
      place-items: center;
      background: var(--zg-wash);
    }
    .sum {
      white-space: nowrap;
      font-weight: 700;
      font-variant-numeric: tabular-nums;
    }
    .in {
      color: var(--zg-good);
    }
    .none-moved {
      color: var(--zg-ink-2);
    }
  `,
  template: `
    @let row = movement();
    <button type="button" [disabled]="isReadOnly()" (click)="opened.emit()">
      @if (row.icon) {
        <span class="tile sign"><ion-icon [name]="row.icon" aria-hidden="true" /></span>
      } @else {
        <app-tile [name]="row.name" />
      }
      <span class="grow">
        <span class="ends">
          <b>{{ row.name }}</b>
          <b class="sum" [class.in]="row.isIncoming && row.action" [class.none-moved]="!row.action">
            @if (transaction().currencyCode !== currency()) {
              <span class="tiny">{{ transaction().currencyCode }}</span>
            }
            {{ row.amount }}
          </b>
        </span>
        <span class="ends">
          <small>{{ details() }}</small>
          @if (row.isCompleted) {
            <small>{{ row.date }}</small>
          } @else {
            <app-status [tone]="row.status.tone">{{ row.status.text }}</app-status>
          }
        </span>
      </span>
    </button>
  `,
})
export class MovementComponent {
  readonly transaction = input.required<CashTransaction>();
  /** The currency shown above the list. */
  readonly currency = input<string>();
  /** The row can't be tapped, because there are no further details. */
  readonly isReadOnly = input(false);
  readonly opened = output<void>();

  readonly movement = computed(() => movementOf(this.transaction()));
  readonly details = computed(() => {
    const { action, method, date, isCompleted } = this.movement();
    return [action, method, isCompleted || action ? '' : date].filter(Boolean).join(' · ');
  });
}
