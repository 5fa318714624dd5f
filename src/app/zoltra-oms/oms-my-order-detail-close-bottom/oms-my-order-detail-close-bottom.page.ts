import { Component, inject, input } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { sentences, translate } from '@app/core/words';
import { BaseModule } from '@app/ui/base.module';
import type { Commitment } from '@app/ui/commitment.component';
import { CommitmentComponent } from '@app/ui/commitment.component';
import { SheetComponent } from '@app/ui/sheet.component';

/** Asks what to do about an order that isn't fully paid: close it anyway, or record the payment first. */
@Component({
  selector: 'app-oms-my-order-detail-close-bottom',
  imports: [BaseModule, CommitmentComponent, SheetComponent],
  styles: '.danger { color: var(--zg-bad); box-shadow: inset 0 0 0 1.5px var(--zg-bad); }',
  template: `
    <app-sheet [title]="title" (closed)="close()">
      @if (about(); as about) {
        <app-commitment [commitment]="about" />
      }
      @if (canRecord()) {
        <p>{{ text }}</p>
      }
      <app-act>
        <button class="btn line danger" type="button" (click)="close('close_it_anyway')">
          <ion-icon name="close-outline" aria-hidden="true" />{{ 'close-it-anyway' | notTranslate }}
        </button>
        @if (canRecord()) {
          <button class="btn soft" type="button" (click)="close('record_payment')">
            <ion-icon name="card-outline" aria-hidden="true" />{{ 'record-payment' | notTranslate }}
          </button>
        }
      </app-act>
    </app-sheet>
  `,
})
export class OmsMyOrderDetailCloseBottomPage {
  private readonly overlays = inject(Overlays);

  /** `OrderStatusUpdater` passes it, but it isn't needed here. */
  readonly sourcePage = input<'logisticsDetailPage'>();
  /** Whether a payment can still be recorded. False if unconfirmed payments already cover all that is open. */
  readonly canRecord = input(true);
  /** The order, with everything that is still open. */
  readonly about = input<Commitment>();
  readonly text = sentences('record-the-payment-if-it-was-done-outside-the-platform-in-order-to-close-the-order');

  get title(): string {
    return `${sentences('looks-like-this-order-isnot-fully-paid')} ${translate('do-you-still-wish-to-close-it')}?`;
  }
  close(choice?: 'close_it_anyway' | 'record_payment'): void {
    void this.overlays.close(choice);
  }
}
