import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map, type Observable, of } from 'rxjs';
import { orElse } from '@app/core/pending-request';
import { storage } from '@app/core/storage';
import type { Loan } from '@app/records/credit';
import { LoansService } from '@app/services/loans.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { storeProgrammeId } from './programmes';

/** Navigation and data that all pages about loans share. */
@Injectable({ providedIn: 'root' })
export class LoanNavigation {
  private readonly nav = inject(NavController);
  private readonly loans = inject(LoansService);

  /** A loan request has no loan ID yet, so it is opened by its own ID. */
  openLoan({ isDomestic = false, loanId, loanRequestId }: Loan): void {
    void this.nav.navigateForward(`/${routingURL.LoanDetailPage}`, {
      queryParams: { isDomestic: String(isDomestic), loanId: String(loanId ?? loanRequestId) },
    });
  }
  openChat(roomId: string): void {
    void this.nav.navigateForward(`/${routingURL.ZoltraGlobalTradesPage}`, { queryParams: { roomId, type: 'loan' } });
  }
  openFaq(): void {
    void this.nav.navigateForward(`/${routingURL.UpgradeSilverFaqPage}`, { queryParams: { faq_type: 'Trade_Finance_faq' } });
  }

  /** The ID of the business's loan programme. It may not be stored yet when a notification opens a page. */
  getProgrammeId(): Observable<string> {
    const known = storage.text('loanProgramId');
    if (known) return of(known);
    const found = this.loans.getLoanProductList().pipe(
      map(families => {
        storeProgrammeId(families);
        return storage.text('loanProgramId');
      }),
    );
    // The loan's own ID is enough to find it, so this can fail.
    return orElse(found, '0');
  }
}
