import { inject, Injectable } from '@angular/core';
import { defer, forkJoin, map, type Observable, of } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { orElse } from '@app/core/patience';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { CreditLine } from '@app/records/credit';
import { OrdersService } from '@app/services/orders.service';
import { PgService } from '@app/services/pg.service';
import { WebService } from '@app/services/web.service';
import { countedStatus } from '../_model/payment-guarantee.modal';
import { isActive } from './signatures';

export interface CreditOffer {
  /** Missing where the business is offered none. */
  line?: CreditLine;
  /** In which its amounts are. */
  currency?: string;
  /** How the application stands, if one counts. */
  status?: string;
  /** Why there is no offer. */
  refusal: string;
  /** Everything is signed that has to be, to see the loans. */
  isActive: boolean;
}

/** The credit line of the business in use: all its pages read it here, so that they agree. */
@Injectable({ providedIn: 'root' })
export class CreditOffers {
  private readonly pg = inject(PgService);
  private readonly orders = inject(OrdersService);
  private readonly web = inject(WebService);
  private readonly auth = inject(AuthService);

  /** The user's own check may have been decided since it was stored: where they stand goes by it. */
  private readonly standing = orElse(
    defer(() => (this.web.isUserDataNew(5000) ? of(undefined) : this.auth.getOrgProfile())),
    undefined,
  );

  read(): Observable<CreditOffer> {
    return forkJoin({
      standing: this.standing,
      products: orElse(this.pg.getValueBySystemConfig().pipe(map(({ value }) => value ?? [])), undefined),
      least: orElse(this.orders.getAdvanceAmount('minimum-pay-amount'), undefined),
      offer: this.readLine(),
    }).pipe(
      map(({ products, least, offer }) => ({
        ...offer,
        status: countedStatus(offer.line, products),
        isActive: isActive(offer.line, least?.value),
      })),
    );
  }
  /** Only the line itself, which waits for nothing else. */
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
