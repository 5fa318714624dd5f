import { Directive, inject } from '@angular/core';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { CreditLine } from '@app/records/credit';
import { WebService } from '@app/services/web.service';
import { guaranteeOf } from '../guarantee';
import { OrderDetail } from './order-detail';

/** An order whose buyer may have to give consent to the loan behind it. */
@Directive()
export abstract class GuaranteedOrderDetail extends OrderDetail {
  private readonly web = inject(WebService);

  /** Goods and their transport are paid by loans of different names. */
  protected abstract readonly kind: 'commerce' | 'logistics';
  loanProduct?: string;
  pgData?: CreditLine;

  get productsDeta(): string | undefined {
    return this.pgData?.loans?.[0]?.product?.name;
  }

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    this.readGuarantee();
  }
  private readGuarantee(): void {
    const quietly = { error: () => undefined };
    this.web.getAnnexureType().subscribe({ next: ({ value }) => (this.loanProduct = value[this.kind]), ...quietly });
    this.web.getFinancialMetaDataRes().subscribe({
      next: products => (this.pgData = guaranteeOf(products) ?? this.pgData),
      error: () => {
        const why = storage.text('fetchPgErrorMessage');
        if (why && !this.isLeft) void this.util.presentToast(translate(why));
      },
    });
  }
}
