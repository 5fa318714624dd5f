import { inject, Injectable } from '@angular/core';
import { catchError, forkJoin, map, type Observable, of } from 'rxjs';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { CreditLine } from '@app/records/credit';
import { PgService } from '@app/services/pg.service';
import { WebService } from '@app/services/web.service';
import { countedStatus } from '../_model/payment-guarantee.modal';

export interface CreditOffer {
  /** Missing where the business is offered none. */
  line?: CreditLine;
  /** How the application stands, if one counts. */
  status?: string;
  /** Why there is no offer. */
  refusal: string;
}

/** The credit line of the business in use: all its pages read it here, so that they agree. */
@Injectable({ providedIn: 'root' })
export class CreditOffers {
  private readonly pg = inject(PgService);
  private readonly web = inject(WebService);

  read(): Observable<CreditOffer> {
    return forkJoin({
      products: this.pg.getValueBySystemConfig().pipe(catchError(() => of({ value: [] }))),
      money: this.web.getFinancialMetaDataRes(),
    }).pipe(
      map(({ products, money }) => {
        const entry = money.data.find(({ name }) => name === 'Zoltra Credit');
        if (!entry?.show) return { refusal: translate(storage.text('fetchPgErrorMessage') || 'no-credit-offered') };
        const line = entry.transcationDetail?.pgData;
        return { line, status: countedStatus(line, products.value ?? []), refusal: '' };
      }),
    );
  }
}
