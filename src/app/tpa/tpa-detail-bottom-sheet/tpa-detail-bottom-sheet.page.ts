import { Component, computed, inject, input, type OnInit, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { environment } from '@env';
import { query } from '@app/core/address';
import { type FrameBridgeMessage, frameSession, frameUser, cacheBuster } from '@app/core/frame-bridge';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { OtpPhoneNumber } from '@app/services/otp-phone-number';
import { FrameFiles } from '@app/services/frame-files';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { FrameComponent } from '@app/ui/frame.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { OrderStatusUpdater } from '@app/zoltra-oms/order-status-updater';
import { reject } from '@app/zoltra-oms/status-actions';
import { type OwnOrder, ownOrderPath } from '../consent-tasks';
import { DOCUMENT_KINDS } from '../document-kinds';

/** The document kinds that the embedded module shows as invoices; it treats all others as orders. */
const LIKE_INVOICES = ['Debit Note', 'Credit Note'];

/** Shows one trade document in the platform's embedded module, where the user reads and accepts it. */
@Component({
  selector: 'app-tpa-detail-bottom-sheet',
  imports: [BaseModule, FrameComponent, OutcomeComponent, SheetComponent],
  templateUrl: './tpa-detail-bottom-sheet.page.html',
  providers: [FrameFiles],
})
export class TpaDetailBottomSheetPage implements OnInit {
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly files = inject(FrameFiles);
  private readonly util = inject(UtilService);
  readonly phone = inject(OtpPhoneNumber);
  readonly statusUpdater = new OrderStatusUpdater();

  readonly tpaOrderId = input.required<number | string>();
  /** The kind of document, if the opener knows it. */
  readonly subType = input<string>();
  /** The order that the document belongs to, if known. */
  readonly order = input<OwnOrder>();
  /** A new order is accepted with a one-time code, or rejected. */
  readonly isNewOrder = input(false);

  readonly transactionURL = environment.transactionBaseUrl;
  readonly currDateTime = cacheBuster();
  readonly address = signal('');

  /** The module asks for a one-time code, but has no way to add the missing phone number. */
  get lacksPhone(): boolean {
    return this.isNewOrder() && this.phone.isMissing;
  }
  /** When the user opens a document from a list of one kind, the title names that kind; elsewhere it asks for consent. */
  readonly title = computed(() => DOCUMENT_KINDS.find(({ type }) => type === this.subType())?.tittle ?? 'read-and-accept');

  ngOnInit(): void {
    const orderId = this.tpaOrderId();
    const title = this.subType() ?? '';
    const isInvoice = LIKE_INVOICES.includes(title);
    this.address.set(
      this.transactionURL +
        (isInvoice ? '/invoice-detail' : '/order-detail/sale') +
        query({
          ...(isInvoice ? { orderId, title, isDetail: true } : {}),
          localStorageData: JSON.stringify({ ...frameUser(), role: storage.record('role') ?? null }),
          data: JSON.stringify({ orderId, isMobileDetail: true, isFromTPA: true }),
          ...frameSession(),
          random: this.currDateTime,
        }),
    );
  }

  async messageListener(message: FrameBridgeMessage): Promise<void> {
    if (message.close) {
      await this.overlays.close(message.isSubmit);
      if (message.isSubmit) void this.util.presentToast(translate('consent-given'));
    } else if (message.loanClose) void this.nav.navigateForward(`/${routingURL.ZgLoanDashboardPage}`);
    else this.files.handleMessage(message);
  }

  async openOrder(order: OwnOrder): Promise<void> {
    await this.dismiss();
    void this.nav.navigateForward(ownOrderPath(order));
  }
  /** Rejects the order, then opens its page with the result. */
  async reject(order: OwnOrder): Promise<void> {
    if (await this.statusUpdater.updateStatus(reject, order, { side: order.side, loan: {} })) await this.openOrder(order);
  }
  dismiss(): Promise<void> {
    return this.overlays.close();
  }
}
