import { Component, computed, inject, input, type OnInit, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { environment } from '@env';
import { query } from '@app/core/address';
import { type FrameBridgeMessage, frameSession, frameUser, freshNumber } from '@app/core/framed';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { CodePhone } from '@app/services/code-phone';
import { FrameFiles } from '@app/services/frame-files';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { FrameComponent } from '@app/ui/frame.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { OrderActions } from '@app/zoltra-oms/order-actions';
import { reject } from '@app/zoltra-oms/order-moves';
import { type OwnOrder, pageOfOrder } from '../consent-on';
import { DOCUMENT_KINDS } from '../document-kinds';

/** Documents that the module shows as invoices; all others are orders to it. */
const LIKE_INVOICES = ['Debit Note', 'Credit Note'];

/** One trade document to read and agree to, as the platform's own module shows it. */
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
  readonly phone = inject(CodePhone);
  readonly actions = new OrderActions();

  readonly tpaOrderId = input.required<number | string>();
  /** The kind of document, where the opener knows it. */
  readonly subType = input<string>();
  /** The order that it belongs to, where that is known. */
  readonly order = input<OwnOrder>();
  /** It is accepted with a code, or rejected. */
  readonly isNewOrder = input(false);

  readonly transactionURL = environment.transactionBaseUrl;
  readonly currDateTime = freshNumber();
  readonly address = signal('');

  /** The module asks for a code, and can't lead to where a phone is added. */
  get lacksPhone(): boolean {
    return this.isNewOrder() && this.phone.isMissing;
  }
  /** Who looks it up among the documents of a kind wants to read it; everywhere else it waits for an answer. */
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
    else this.files.take(message);
  }

  async openOrder(order: OwnOrder): Promise<void> {
    await this.dismiss();
    void this.nav.navigateForward(pageOfOrder(order));
  }
  /** The page of the order then tells what came of it. */
  async reject(order: OwnOrder): Promise<void> {
    if (await this.actions.updateStatus(reject, order, { side: order.side, loan: {} })) await this.openOrder(order);
  }
  dismiss(): Promise<void> {
    return this.overlays.close();
  }
}
