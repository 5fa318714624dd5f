import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { translate } from '@app/core/words';
import type { BankAccount } from '@app/records/wallet';
import { routingURL } from '@app/services/routing-navigation.modal';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import type { CopyValue } from '@app/ui/copy-list.component';
import { CopyListComponent, groupDigits } from '@app/ui/copy-list.component';
import { accountsOf } from '../accounts';
import { hasNoWallet } from '../wallet-state';
import { BaseModule } from '@app/ui/base.module';
import { RefreshComponent } from '@app/ui/refresh.component';
import { type FramedWallet, WalletFrameComponent } from '../wallet-frame.component';

/** The details of an account that a payer has to enter. */
export const accountValues = (account: Omit<BankAccount, 'id'>): CopyValue[] =>
  [
    { label: translate('account-number'), value: account.accountNumber, shown: groupDigits(account.accountNumber) },
    { label: 'IFSC', value: account.bankCode },
    { label: translate('account-holder'), value: account.accountHolderName },
    { label: translate('bank'), value: account.bankName, isPlain: true },
  ].filter(({ value }) => !!value);

/** The wallet's own account, into which others pay, and the bank accounts for withdrawals. */
@Component({
  selector: 'app-bank-account-list',
  imports: [BaseModule, CopyListComponent, RefreshComponent, WalletFrameComponent],
  template: `
    <app-head [title]="'bank-accounts' | notTranslate" [back]="() => redirectToHome()" />
    <ion-content>
      <app-refresh (pulled)="accounts.restart()" />
      @if (accounts.value(); as accounts) {
        @if (accounts.wallet; as wallet) {
          <section class="sec">
            <h2>{{ 'get-paid-into-wallet' | notTranslate }}</h2>
            <app-copy-list [values]="valuesOf(wallet)" />
          </section>
        }
        <section class="sec">
          <div class="sec-h">
            <h2>{{ 'withdraw-to' | notTranslate }}</h2>
            <button class="link" type="button" [attr.aria-label]="'add-bank-account' | notTranslate" (click)="addAccount()">
              <ion-icon name="add-outline" class="s" aria-hidden="true" />{{ 'add' | notTranslate }}
            </button>
          </div>
          <div class="list">
            @for (account of accounts.banks; track account.id) {
              <button type="button" (click)="accountDetail(account)">
                <ng-container [ngTemplateOutlet]="row" [ngTemplateOutletContext]="{ $implicit: account }" />
              </button>
            } @empty {
              <p class="dim">{{ 'no-payee-accounts' | notTranslate }}</p>
            }
          </div>
        </section>
        @if (accounts.settlement; as account) {
          <section class="sec">
            <h2>{{ 'settlement-account' | notTranslate }}</h2>
            <div class="list">
              <button type="button" (click)="accountDetail(account, false)">
                <ng-container [ngTemplateOutlet]="row" [ngTemplateOutletContext]="{ $implicit: account }" />
              </button>
            </div>
          </section>
        }
      } @else if (isWithoutWallet) {
        <app-wallet-frame [wallet]="noWallet" />
      } @else {
        <app-awaited [record]="accounts" [errorTitle]="'bank-accounts-failed' | notTranslate" />
      }
    </ion-content>

    <ng-template #row let-account>
      <ion-icon name="business-outline" aria-hidden="true" />
      <span class="grow">
        <b>{{ account.bankName }}</b>
        <small>{{ account.accountHolderName }} · •••• {{ account.accountNumber.slice(-4) }}</small>
      </span>
      <ion-icon name="chevron-forward-outline" class="s go-i" aria-hidden="true" />
    </ng-template>
  `,
})
export class BankAccountListPage {
  private readonly pay = inject(ZoltraPayService);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);

  readonly getAccountList = () => this.pay.selfBankAccountList().pipe(map(accountsOf));
  readonly accounts = new LoadedRecord(this.getAccountList);
  readonly valuesOf = accountValues;
  readonly noWallet: FramedWallet = { state: () => 'none' };

  get isWithoutWallet(): boolean {
    return hasNoWallet(this.accounts.error());
  }

  async accountDetail(account: BankAccount, canDelete = true): Promise<void> {
    await this.overlays.modal('BankAccountDetailsPage', { account, canDelete });
    // Reloads in any case: an account may have been added or deleted although the response was lost.
    this.accounts.reload();
  }
  async addAccount(): Promise<void> {
    await this.overlays.modal('InternationalAddBankAccountPage', { fromPage: 'bankList' });
    this.accounts.reload();
  }
  redirectToHome(): void {
    void this.nav.navigateBack(`/${routingURL.VirtualAccountDetailPage}`, { animated: false });
  }
}
