import { Component, computed, inject, input } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import type { BankAccount } from '@app/records/wallet';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { UtilService } from '@app/services/util.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { BaseModule } from '@app/ui/base.module';
import { CopyListComponent } from '@app/ui/copy-list.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { accountValues } from '../bank-account-list/bank-account-list.page';
import { WalletEvents } from '../wallet-events';

/** A bank account for withdrawals. Closes with `true` once it is deleted. */
@Component({
  selector: 'app-bank-account-details',
  imports: [BaseModule, CopyListComponent, OutcomeComponent],
  template: `
    <app-head leave="cross" [title]="account().bankName" [back]="() => dismiss()" />
    <ion-content>
      <section class="sec"><app-copy-list [values]="values()" /></section>
    </ion-content>
    @if (canDelete()) {
      <app-act>
        <app-outcome [sending]="deleting" />
        <button class="btn line" type="button" [appBusy]="deleting.isBusy()" (click)="isConfirm()">
          {{ 'delete-bank-account' | notTranslate }}
        </button>
      </app-act>
    }
  `,
})
export class BankAccountDetailsPage {
  private readonly pay = inject(ZoltraPayService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly events = inject(WalletEvents);
  private readonly exit = new PageExit({ fallbackKey: 'BankAccountListPage' });

  readonly account = input.required<BankAccount>();
  /** The platform's own account can't be deleted. */
  readonly canDelete = input(true);
  readonly deleting = new Sending();
  readonly values = computed(() => accountValues(this.account()));

  /** Asks first, in the dialog that otherwise declines payment requests. */
  async isConfirm(): Promise<void> {
    if (await this.overlays.dialog('PaymentDeclineDialogComponent', { fromPage: 'deleteAccount' }, { disableClose: true }))
      await this.deleteAccount();
  }
  async deleteAccount(): Promise<void> {
    await this.deleting.send(async () => {
      const answer = await this.deleting.waiting.send(this.pay.deleteBankAccount({ input: { id: this.account().id } }));
      if (!answer) return;
      this.events.report(TraderEventType.Payments_delete_bank_account, 'Bank account detail Page');
      if (answer.data?.response) void this.util.presentToast(translate(answer.data.response));
      await this.exit.leave(true);
    });
  }
  dismiss(): void {
    void this.exit.leave();
  }
}
