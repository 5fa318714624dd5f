import { Component, inject, input, type OnInit } from '@angular/core';
import { map } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { PageExit } from '@app/core/page-exit';
import { WholeList } from '@app/core/whole-list';
import type { BankAccount } from '@app/records/wallet';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';
import { accountsOf } from '../accounts';
import { WalletEvents } from '../wallet-events';

/** Selects the bank account for a withdrawal. Closes with the selected or newly added account. */
@Component({
  selector: 'app-bank-account-list-bottomsheet',
  imports: [BaseModule, SheetComponent],
  template: `
    <app-sheet [title]="'which-bank-account' | notTranslate" (closed)="close()">
      @if (accounts.rows().length) {
        <div class="list" role="radiogroup" [attr.aria-label]="'which-bank-account' | notTranslate">
          @for (account of accounts.rows(); track account.id) {
            @let isChosen = account.id === selectedBank()?.id;
            <button type="button" role="radio" [attr.aria-checked]="isChosen" (click)="accountDetail(account)">
              <span class="grow">
                <b>{{ account.bankName }}</b>
                <small>{{ account.accountNumber }}</small>
                <small>{{ account.accountHolderName }}</small>
              </span>
              @if (isChosen) {
                <ion-icon name="checkmark-outline" aria-hidden="true" />
              }
            </button>
          }
        </div>
      } @else if (accounts.state() === 'failed') {
        <app-error [error]="accounts.error()" (retry)="accounts.retry()" />
      } @else if (accounts.isEmpty) {
        <p class="dim">{{ 'no-payee-accounts' | notTranslate }}</p>
      } @else {
        <app-skeleton />
      }
      <button class="link" type="button" (click)="addAccount()">
        <ion-icon name="add-outline" class="s" aria-hidden="true" />{{ 'add-bank-account' | notTranslate }}
      </button>
    </app-sheet>
  `,
})
export class BankAccountListBottomsheetPage implements OnInit {
  private readonly pay = inject(ZoltraPayService);
  private readonly overlays = inject(Overlays);
  private readonly events = inject(WalletEvents);
  private readonly exit = new PageExit({ fallbackKey: 'WithdrawnPage' });

  /** The accounts that the page below has already loaded. */
  readonly bankList = input<BankAccount[]>([]);
  readonly selectedBank = input<BankAccount>();
  private isAdded = false;
  readonly accounts = new WholeList<BankAccount>(() =>
    this.pay.selfBankAccountList().pipe(map(known => this.closeIfAdded(accountsOf(known).banks))),
  );

  ngOnInit(): void {
    this.accounts.rows.set(this.bankList());
  }
  private closeIfAdded(accounts: BankAccount[]): BankAccount[] {
    if (this.isAdded) void this.exit.leave(accounts.at(-1));
    return accounts;
  }

  accountDetail(account: BankAccount): void {
    void this.exit.leave(account);
  }
  async addAccount(): Promise<void> {
    this.events.report(TraderEventType.Payments_add_new_bank, 'Payments Withdraw Page');
    this.isAdded = !!(await this.overlays.modal<boolean>('InternationalAddBankAccountPage'));
    if (this.isAdded) this.accounts.restart();
  }
  close(): void {
    void this.exit.leave();
  }
}
