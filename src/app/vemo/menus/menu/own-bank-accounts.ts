import { inject } from '@angular/core';
import { EMPTY } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { storage } from '@app/core/storage';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';

/** The business's bank accounts, as cards to swipe through. */
export class OwnBankAccounts {
  private readonly pay = inject(ZoltraPayService);

  readonly getBankAccounts = () => {
    const orgId = storage.record('organization')?._id;
    return orgId ? this.pay.getBankAccounts({ orgId, userId: storage.record('user_cred')?._id }) : EMPTY;
  };
  readonly bankAcccountshow = new LoadedRecord(this.getBankAccounts);
  readonly slideBankAccount = { initialSlide: 0, slidesPerView: 1 };
  readonly slideMultiBankAccount = { initialSlide: 0, slidesPerView: 1.5 };

  get cardsPerView(): number {
    return (this.bankAcccountshow.value()?.[1] ? this.slideMultiBankAccount : this.slideBankAccount).slidesPerView;
  }
}
