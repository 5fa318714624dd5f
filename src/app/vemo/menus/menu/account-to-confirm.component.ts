import { Component, inject, Input, output } from '@angular/core';
import { map } from 'rxjs';
import { addIcons } from '@app/core/icons';
import { quoted } from '@app/core/marks';
import { PagePatience } from '@app/core/patience';
import { serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import type { ConfiguredAccount } from '@app/records/wallet';
import { UtilService } from '@app/services/util.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { BaseModule } from '@app/ui/base.module';
import { StatusComponent } from '@app/ui/status.component';
import chevronForwardOutline from '@icons/chevron-forward-outline.svg';

const isSame = (one: ConfiguredAccount, other: ConfiguredAccount): boolean =>
  (['accountNumber', 'bankCode', 'accountHolderName'] as const).every(what => one[what] === other[what]);

/**
 * A bank account that a colleague has entered: nobody is paid there before its reader says so. They read all of it: another one may end like
 * their own.
 */
@Component({
  selector: 'app-account-to-confirm',
  imports: [BaseModule, StatusComponent],
  template: `
    <button class="row" type="button" (click)="opened.emit()">
      <span class="grow">
        <b>{{ account.accountNumber }}</b>
        <small>{{ account.bankName }} · {{ account.bankCode }}</small>
        <small>{{ account.accountHolderName }}</small>
        @for (line of account.additionalInfo?.lineItems; track $index) {
          <small>{{ written(line) }}</small>
        }
      </span>
      <ion-icon name="chevron-forward-outline" class="s go-i" aria-hidden="true" />
    </button>
    <p class="small">
      {{ 'account-to-confirm' | notTranslate: { name: account.enteredBy } }}
      @if (account.replaces) {
        {{ 'takes-place-of-account' | notTranslate: { number: account.replaces } }}
      }
    </p>
    <div class="two">
      @if (answer) {
        <app-status [tone]="answer === 'account-confirmed' ? 'good' : 'off'" role="status">{{ answer | notTranslate }}</app-status>
      } @else {
        <button class="btn line slim" type="button" [appBusy]="sending === 'account-removed'" [disabled]="!!sending" (click)="remove()">
          {{ 'remove' | notTranslate }}
        </button>
        <button class="btn soft slim" type="button" [appBusy]="sending === 'account-confirmed'" [disabled]="!!sending" (click)="confirm()">
          {{ 'confirm' | notTranslate }}
        </button>
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
      padding-top: 16px;
      overflow-wrap: anywhere;
    }
    .row {
      width: 100%;
      padding: 6px 0;
      b,
      small {
        display: block;
      }
      small {
        font: var(--zg-t-s);
        color: var(--zg-ink-2);
      }
    }
    .two {
      align-items: center;
      min-height: 44px;
      margin-top: 8px;
    }
  `,
})
export class AccountToConfirmComponent {
  private readonly pay = inject(ZoltraPayService);
  private readonly util = inject(UtilService);
  private readonly waiting = new PagePatience();
  private readonly whose = { orgId: storage.record('organization')?._id, userId: storage.record('user_cred')?._id };

  @Input({ required: true }) account!: ConfiguredAccount;
  readonly opened = output();
  /** It was answered, or has changed meanwhile. */
  readonly answered = output<boolean>();
  /** Its label is the colleague's, too: "Checked by your bank: yes" would else be a word of the app. */
  readonly written = ({ name, value }: { name: string; value: string }): string => quoted(`${name}: ${value}`);
  sending?: 'account-confirmed' | 'account-removed';
  answer?: 'account-confirmed' | 'account-removed';

  private readonly find = (test: (accounts: ConfiguredAccount[]) => boolean) => () =>
    this.pay.getBankAccounts(this.whose).pipe(map(accounts => test(accounts ?? []) || undefined));

  constructor() {
    addIcons({ chevronForwardOutline });
  }

  confirm(): Promise<void> {
    const { account } = this;
    const confirmed = this.pay.updateBankAccount({ ...account, ...this.whose, id: account._id }).pipe(map(() => true));
    // What only changes the lines of an account has its number before that, too.
    const isConfirmed = this.find(
      accounts =>
        accounts.some(other => !other.enteredBy && isSame(other, account)) &&
        !accounts.some(other => !!other.enteredBy && other._id === account._id),
    );
    return this.send('account-confirmed', () => this.waiting.outcome(confirmed, isConfirmed));
  }
  remove(): Promise<void> {
    const { _id, id } = this.account;
    const removed = this.pay.deleteBankAccount({ input: { id: Number(id ?? _id) } }).pipe(map(() => true));
    const isGone = this.find(accounts => accounts.every(other => other._id !== _id));
    return this.send('account-removed', () => this.waiting.outcome(removed, isGone));
  }
  private async send(answer: 'account-confirmed' | 'account-removed', ask: () => Promise<boolean | undefined>): Promise<void> {
    if (this.sending) return;
    this.sending = answer;
    try {
      if (!(await ask())) return;
      this.answer = answer;
      this.answered.emit(true);
    } catch (failure) {
      void this.util.presentToast(serverMessage(failure));
      this.answered.emit(false);
    } finally {
      this.sending = undefined;
    }
  }
}
