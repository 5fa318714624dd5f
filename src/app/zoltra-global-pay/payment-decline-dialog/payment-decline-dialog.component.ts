import { Component, inject } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import { sumText } from '@app/core/money';
import { PendingRequest } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import type { CashTransaction } from '@app/records/wallet';
import { UtilService } from '@app/services/util.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { BusyComponent } from '@app/ui/busy.component';
import { DialogComponent } from '@app/ui/dialog.component';
import { OutcomeComponent } from '@app/ui/outcome.component';

type DialogData = { paymentDetail: CashTransaction } | { fromPage: 'deleteAccount' };

/** Asks for confirmation, then declines a payment request. For a bank account it only asks, and the opener deletes the account. */
@Component({
  selector: 'app-payment-decline-dialog',
  imports: [BusyComponent, DialogComponent, OutcomeComponent, PipeModule],
  template: `<app-dialog [title]="title">
    {{ (request ? 'decline-request-text' : 'delete-bank-account-text') | notTranslate }}
    <app-outcome [sending]="declining" />
    <button class="btn line" type="button" data-way-out [disabled]="declining.isBusy()" (click)="close()">
      {{ 'cancel' | notTranslate }}
    </button>
    <button class="btn bad" type="button" [appBusy]="declining.isBusy()" (click)="singlePaymentDeclineRequestStatus()">
      {{ (request ? 'decline' : 'delete') | notTranslate }}
    </button>
  </app-dialog>`,
})
export class PaymentDeclineDialogComponent {
  private readonly pay = inject(ZoltraPayService);
  private readonly util = inject(UtilService);
  private readonly dialog = new Dialog<DialogData>();
  private readonly data = this.dialog.data;

  readonly request = 'paymentDetail' in this.data ? this.data.paymentDetail : undefined;
  readonly declining = new Sending({ waiting: new PendingRequest() });

  get title(): string {
    if (!this.request) return translate('delete-bank-account-question');
    const { createdOrgName: name, amount, currencyCode = '' } = this.request;
    return translate('decline-request-question', { name, amount: sumText({ amount, currency: currencyCode }) });
  }

  /** After a failure, the request may already be settled, so `true` makes the opener reload. */
  close(): void {
    this.dialog.close(this.declining.failure() ? true : undefined);
  }
  async singlePaymentDeclineRequestStatus(): Promise<void> {
    if (!this.request) return this.dialog.close(true);
    const { id } = this.request;
    await this.declining.send(async () => {
      const declined = this.pay.singlePaymentDeclineRequest({ id, status: 'Declined', status_key: 'declined', status_code: 25 });
      const answer = await this.declining.waiting.send(declined);
      if (answer?.message) void this.util.presentToast(translate(answer.message));
      this.dialog.close(true);
    });
  }
}
