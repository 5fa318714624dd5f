import { inject, Injectable } from '@angular/core';
import { defer, forkJoin, map, type Observable, of } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { orElse } from '@app/core/pending-request';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { CreditLine } from '@app/records/credit';
import { OrdersService } from '@app/services/orders.service';
import { PgService } from '@app/services/pg.service';
import { WebService } from '@app/services/web.service';
import { applicationStatus } from '../_model/payment-guarantee.modal';
import { isLineActive } from './signatures';

export interface CreditOffer {
  /** Missing if the business has no offer. */
  line?: CreditLine;
  /** The currency of the line's amounts. */
  currency?: string;
  /** The status of the application, if one counts. */
  status?: string;
  /** Why there is no offer, or '' if there is one. */
  refusal: string;
  /** Whether everything is signed that is needed to show the loans. */
  isActive: boolean;
}

/** Loads the credit line of the current business. */
@Injectable({ providedIn: 'root' })
export class CreditOffers {
  private readonly pg = inject(PgService);
  private readonly orders = inject(OrdersService);
  private readonly web = inject(WebService);
  private readonly auth = inject(AuthService);

  /** Reloads the user's records, because the next step depends on the identity check, which may have been decided since. */
  private readonly reloadedUser = orElse(
    defer(() => (this.web.isUserDataNew(5000) ? of(undefined) : this.auth.getOrgProfile())),
    undefined,
  );

  read(): Observable<CreditOffer> {
    return forkJoin({
      user: this.reloadedUser,
      products: orElse(this.pg.getValueBySystemConfig().pipe(map(({ value }) => value ?? [])), undefined),
      least: orElse(this.orders.getAdvanceAmount('minimum-pay-amount'), undefined),
      offer: this.readLine(),
    }).pipe(
      map(({ products, least, offer }) => ({
        ...offer,
        status: applicationStatus(offer.line, products),
        isActive: isLineActive(offer.line, least?.value),
      })),
    );
  }
  /** Loads only the line itself, which is faster. */
  readLine(): Observable<Pick<CreditOffer, 'line' | 'currency' | 'refusal'>> {
    return this.web.getFinancialMetaDataRes().pipe(
      map(({ data }) => {
        const entry = data.find(({ name }) => name === 'Zoltra Credit');
        if (!entry?.show) return { refusal: translate(storage.text('fetchPgErrorMessage') || 'no-credit-offered') };
        return { line: entry.transcationDetail?.pgData, currency: entry.currency_code ?? 'INR', refusal: '' };
      }),
    );
  }
}
