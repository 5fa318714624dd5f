import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map, type Observable, of } from 'rxjs';
import { orElse } from '@app/core/patience';
import { storage } from '@app/core/storage';
import type { Loan } from '@app/records/credit';
import { LoansService } from '@app/services/loans.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { keepProgramme } from './programmes';

/** Where the pages about loans lead, and what all of them ask for. */
@Injectable({ providedIn: 'root' })
export class LoanWays {
  private readonly nav = inject(NavController);
  private readonly loans = inject(LoansService);

  /** A request has no loan yet, and is found under its own number. */
  open({ isDomestic = false, loanId, loanRequestId }: Loan): void {
    void this.nav.navigateForward(`/${routingURL.LoanDetailPage}`, {
      queryParams: { isDomestic: String(isDomestic), loanId: String(loanId ?? loanRequestId) },
    });
  }
  chat(roomId: string): void {
    void this.nav.navigateForward(`/${routingURL.ZoltraGlobalTradesPage}`, { queryParams: { roomId, type: 'loan' } });
  }
  questions(): void {
    void this.nav.navigateForward(`/${routingURL.UpgradeSilverFaqPage}`, { queryParams: { faq_type: 'Trade_Finance_faq' } });
  }

  /** The family of the business's loans. A page that opens from a notification comes before whatever else asks for it. */
  programme(): Observable<string> {
    const known = storage.text('loanProgramId');
    if (known) return of(known);
    const found = this.loans.getLoanProductList().pipe(
      map(families => {
        keepProgramme(families);
        return storage.text('loanProgramId');
      }),
    );
    // A loan is found by its own number.
    return orElse(found, '0');
  }
}
