import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { NavController } from '@ionic/angular/nav-controller';
import { shortDate } from '@app/core/dates';
import { Overlays } from '@app/core/overlays';
import { translate } from '@app/core/words';
import type { OmsOrderDetail } from '@app/records/orders';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { routingURL } from '@app/services/routing-navigation.modal';
import { type Side, SIDES } from '../order-sides';
import { freightRow } from './order-freight';

/** The freight of an order. Leads to the form that requests quotes, and later to that request. */
@Component({
  selector: 'app-order-freight',
  imports: [IonIcon, NgTemplateOutlet, NotTranslatePipe],
  host: { '[class.sec]': '!!row()' },
  styles: `
    .row {
      width: 100%;
      min-height: 44px;
    }
    b {
      display: block;
      font-weight: 600;
    }
    small {
      font: var(--zg-t-s);
      color: var(--zg-ink-2);
    }
  `,
  template: `
    <ng-template #words let-title>
      <ion-icon name="boat-outline" aria-hidden="true" />
      <span class="grow">
        <b>{{ title | notTranslate }}</b>
        <small>{{ text }}</small>
      </span>
    </ng-template>
    @if (row(); as row) {
      @if (row.isBookedByPartner) {
        <div class="row"><ng-container *ngTemplateOutlet="words; context: { $implicit: row.title }" /></div>
      } @else {
        <button class="row" type="button" (click)="open()">
          <ng-container *ngTemplateOutlet="words; context: { $implicit: row.title }" />
          <ion-icon name="chevron-forward-outline" class="s go-i" aria-hidden="true" />
        </button>
      }
    }
  `,
})
export class OrderFreightComponent {
  readonly order = input.required<OmsOrderDetail>();
  readonly side = input.required<Side>();
  /** The order is agreed and not closed. */
  readonly isRunning = input(false);
  /** Emits when the request form was closed, because a request may have been sent. */
  readonly formClosed = output<void>();

  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);

  readonly row = computed(() => freightRow(this.order(), this.side(), this.isRunning()));
  get text(): string {
    const { quotes = 0, end_date = '', vendor = '' } = this.order().freight ?? {};
    const count = translate(quotes === 1 ? 'one-quote' : 'count-quotes', { count: quotes });
    return translate(this.row()?.text ?? '', { quotes: count, day: shortDate(end_date), name: vendor });
  }
  async open(): Promise<void> {
    const [order, row] = [this.order(), this.row()];
    if (row?.requestId) return void this.nav.navigateForward([`/${routingURL.FrieghtForwardingDetailPage}`, row.requestId]);
    this._aws.triggerTraderEvent(TraderEventType.Create_service_request, { sourcePage: `${SIDES[this.side()].page} Page` });
    await this.overlays.modal('FrieghtForwardingFormPage', { service: 'freight_forwarding', order });
    this.formClosed.emit();
  }
}
