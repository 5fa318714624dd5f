import { Component, inject, input, type OnInit, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { sumText } from '@app/core/money';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import type { Fact } from '@app/ui/facts.component';
import { SuccessComponent } from '@app/ui/success.component';
import { WalletEvents } from '../wallet-events';
import { RUPEES } from '../wallet-state';
import type { MadeWithdrawal } from '../withdrawn/withdrawal';

/** Confirms that a withdrawal is on its way, with its amount and account. */
@Component({
  selector: 'app-withdrawal-successful',
  imports: [PipeModule, SuccessComponent],
  styles: `
    dl {
      margin: 24px 0 0;
      padding: 4px 16px;
      border-radius: var(--zg-r-m);
      background: var(--zg-page);
      text-align: start;
      > div + div {
        border-top: var(--zg-hair);
      }
      > div {
        padding: 10px 0;
      }
    }
    dt {
      font: var(--zg-t-xs);
      color: var(--zg-ink-2);
    }
    dd {
      margin: 0;
      font-weight: 600;
      overflow-wrap: anywhere;
    }
  `,
  template: `
    <app-success
      [title]="(withdrawsuccess() ? 'withdrawal-initiated-successfully' : 'payments-stand-there') | notTranslate"
      [text]="text()"
      [buttonText]="'view-transactions' | notTranslate"
      (go)="navigateToHome()"
    >
      @if (facts().length) {
        <dl>
          @for (fact of facts(); track fact.label) {
            <div>
              <dt>{{ fact.label }}</dt>
              <dd>{{ fact.value }}</dd>
            </div>
          }
        </dl>
      }
    </app-success>
  `,
})
export class WithdrawalSuccessfulPage implements OnInit {
  private readonly nav = inject(NavController);
  private readonly events = inject(WalletEvents);
  private readonly exit = new PageExit({ fallbackKey: 'TransactionListPage' });

  /** Without a withdrawal, the page confirms nothing and only links to the transactions. */
  readonly withdrawsuccess = input<{ input: MadeWithdrawal }>();
  /** The ID of the withdrawal. */
  readonly refId = input<number | string>();
  readonly text = signal('');
  readonly facts = signal<Fact[]>([]);

  constructor() {
    // Balances and debts reload.
    inject(UtilService).isVirtualPage.next(true);
  }
  ngOnInit(): void {
    const sent = this.withdrawsuccess()?.input;
    if (!sent) return;
    const amount = sumText({ amount: Number(sent.amount), currency: RUPEES });
    this.text.set(translate('You have successfully Withdrawn {amount} from Zoltra Global!', { amount }));
    this.facts.set([
      ...(sent.accountNumber ? [{ label: translate('bank-account-number'), value: sent.accountNumber }] : []),
      { label: translate('bank-name'), value: sent.bankName },
      { label: translate('transaction-id'), value: this.refId() },
      { label: translate('amount-withdrawn'), value: amount },
    ]);
  }

  async navigateToHome(): Promise<void> {
    if (this.exit.isModal) await this.exit.leave();
    this.events.report(TraderEventType.Payments_withdraw_success, 'Payments Withdraw Success page');
    const refId = this.refId();
    void this.nav.navigateForward(`/${routingURL.TransactionListPage}`, { queryParams: refId ? { refId } : {} });
  }
}
