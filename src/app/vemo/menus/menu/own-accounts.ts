import { inject } from '@angular/core';
import { Subscription } from 'rxjs';
import { storage } from '@app/core/storage';
import type { ConfiguredAccount } from '@app/records/wallet';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';

/** The business's bank accounts, as cards to swipe through. */
export class OwnAccounts {
  private readonly pay = inject(ZoltraPayService);

  bankAcccountshow: ConfiguredAccount[] = [];
  /** What colleagues have entered, and the reader can confirm. */
  toConfirm: ConfiguredAccount[] = [];
  /** These keep their place until the reader comes back: a second tap must not meet the next one. */
  private readonly answered = new Set<string>();
  accountsState: 'first' | 'ready' | 'failed' = 'first';
  readonly slideBankAccount = { initialSlide: 0, slidesPerView: 1 };
  readonly slideMultiBankAccount = { initialSlide: 0, slidesPerView: 1.5 };
  private loading = new Subscription();

  enter(): void {
    this.answered.clear();
    this.getBankAccounts();
  }
  /** Whoever has answered sees what became of the other accounts, and whoever couldn't how this one stands now. */
  follow({ _id }: ConfiguredAccount, isAnswered: boolean): void {
    if (isAnswered) this.answered.add(_id);
    // Cards that come above it would move it.
    if (!isAnswered || this.bankAcccountshow.length) this.getBankAccounts();
  }
  getBankAccounts(): void {
    this.loading.unsubscribe();
    if (this.accountsState === 'failed') this.accountsState = 'first';
    const whose = { orgId: storage.record('organization')?._id, userId: storage.record('user_cred')?._id };
    this.loading = this.pay.getBankAccounts(whose).subscribe({
      next: accounts => {
        this.show(accounts ?? []);
        this.accountsState = 'ready';
      },
      error: () => {
        if (this.accountsState === 'first') this.accountsState = 'failed';
      },
    });
  }
  private show(accounts: ConfiguredAccount[]): void {
    const shown = accounts.filter(({ enteredBy }) => !enteredBy);
    // Whoever has just entered one needn't look for it behind the others.
    this.bankAcccountshow = [...shown.filter(({ waitsFor }) => !!waitsFor), ...shown.filter(({ waitsFor }) => !waitsFor)];
    const open = accounts.filter(({ enteredBy }) => !!enteredBy);
    const kept = this.toConfirm.flatMap(known =>
      this.answered.has(known._id) ? known : (open.find(({ _id }) => _id === known._id) ?? []),
    );
    this.toConfirm = [...kept, ...open.filter(({ _id }) => !kept.some(known => known._id === _id))];
  }
  leave(): void {
    this.loading.unsubscribe();
  }

  get cardsPerView(): number {
    return (this.bankAcccountshow.length > 1 ? this.slideMultiBankAccount : this.slideBankAccount).slidesPerView;
  }
}
