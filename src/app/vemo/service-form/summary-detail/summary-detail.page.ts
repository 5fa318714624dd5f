import { Component, computed, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { LoadedRecord } from '@app/core/loaded-record';
import { sumText } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import { translate } from '@app/core/words';
import type { ServiceQuoteRecord } from '@app/records/services';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import type { BillLine } from '@app/ui/bill.component';
import { BillComponent } from '@app/ui/bill.component';
import { StatusComponent } from '@app/ui/status.component';
import { bookedLines } from '../../my-services/quote-bill';
import { AskedForComponent } from '../asked-for.component';

/** The summary of a booked trade service: the price, what is paid, and what is left to settle with the vendor. */
@Component({
  selector: 'app-summary-detail',
  imports: [AskedForComponent, BaseModule, BillComponent, StatusComponent],
  template: `<app-head
      leave="cross"
      [title]="'booking' | notTranslate"
      [subtitle]="quote()?.vendor_id?.company_name"
      [isSubtitleLoading]="summaryDetail.showLoader()"
      [back]="() => dismiss()"
    />
    <ion-content>
      @if (quote(); as quote) {
        <section class="sec">
          <app-status tone="good" mark="#5caa45">{{ statusText }}</app-status>
          <app-bill [lines]="lines()" [currency]="quote.currency" />
        </section>
        <section class="sec">
          <h2>{{ 'what-comes-next' | notTranslate }}</h2>
          <p class="dim">{{ 'settle-with-the-vendor' | notTranslate }}</p>
        </section>
        <app-asked-for [request]="quote.source_id" />
      } @else {
        <app-awaited [record]="summaryDetail" [errorTitle]="'booking-did-not-load' | notTranslate" />
      }
    </ion-content>
    @if (quote(); as quote) {
      <app-act>
        <button class="btn" type="button" (click)="openVendorDetail(quote.vendor_id._id)">
          {{ (quote.source_id.lane ? 'contact-the-forwarder' : 'contact-the-vendor') | notTranslate }}
        </button>
      </app-act>
    }`,
  styles: 'app-bill { display: block; margin-top: 12px; }',
})
export class SummaryDetailPage {
  readonly quotation_id = input('');
  /** Whether the quote has just been booked. */
  readonly isNew = input(false);

  private readonly orders = inject(OrdersService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);

  readonly summaryDetail = new LoadedRecord(() => this.orders.getSummaryDetail(this.quotation_id()));
  readonly quote = computed<ServiceQuoteRecord | undefined>(() => this.summaryDetail.value()?.service_bid[0]);
  get statusText(): string {
    const { advance: amount, currency, vendor_id } = this.quote()!;
    const said = { name: vendor_id.company_name, amount: sumText({ amount, currency }) };
    return this.isNew() && amount ? translate('you-have-booked', said) : translate('booked');
  }
  readonly lines = computed<BillLine[]>(() => bookedLines(this.summaryDetail.value()!, this.quote()!));

  async dismiss(): Promise<void> {
    const closing = this.overlays.close();
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: 'Summary Detail Page', userAction: 'Tap on Close' });
    await closing;
  }
  /** `VendorListPage` shows one vendor, despite its name. */
  async openVendorDetail(id: string): Promise<void> {
    await this.dismiss();
    void this.nav.navigateForward([`/${routingURL.VendorListPage}`, id]);
  }
}
