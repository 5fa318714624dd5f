import { inject, signal } from '@angular/core';
import { Subscription } from 'rxjs';
import { storage } from '@app/core/storage';
import type { ConfiguredAccount } from '@app/records/wallet';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';

/** The business's bank accounts, as cards to swipe through. */
export class OwnAccounts {
  private readonly pay = inject(ZoltraPayService);

  readonly bankAcccountshow = signal<ConfiguredAccount[]>([]);
  readonly accountsState = signal<'first' | 'ready' | 'failed'>('first');
  readonly slideBankAccount = { initialSlide: 0, slidesPerView: 1 };
  readonly slideMultiBankAccount = { initialSlide: 0, slidesPerView: 1.5 };
  private loading = new Subscription();

  getBankAccounts(): void {
    this.loading.unsubscribe();
    if (this.accountsState() === 'failed') this.accountsState.set('first');
    const whose = { orgId: storage.record('organization')?._id, userId: storage.record('user_cred')?._id };
    this.loading = this.pay.getBankAccounts(whose).subscribe({
      next: accounts => {
        this.bankAcccountshow.set(accounts ?? []);
        this.accountsState.set('ready');
      },
      error: () => {
        if (this.accountsState() === 'first') this.accountsState.set('failed');
      },
    });
  }
  leave(): void {
    this.loading.unsubscribe();
  }

  get cardsPerView(): number {
    return (this.bankAcccountshow().length > 1 ? this.slideMultiBankAccount : this.slideBankAccount).slidesPerView;
  }
}
