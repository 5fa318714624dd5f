import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { Loan } from '@app/records/credit';
import { routingURL } from '@app/services/routing-navigation.modal';

/** The ways from the pages about loans to a loan, its chat and the FAQ. */
@Injectable({ providedIn: 'root' })
export class LoanNavigation {
  private readonly nav = inject(NavController);

  /** A loan request has no loan ID yet, so it is opened by its own ID. */
  openLoan({ loanId, loanRequestId, isDomestic = !!loanId }: Loan): void {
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
}
