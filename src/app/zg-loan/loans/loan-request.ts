import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { forkJoin, map } from 'rxjs';
import { isSameAmount, sumText } from '@app/core/money';
import { Sending } from '@app/core/sending';
import { SentOnce } from '@app/core/sent-once';
import { Failure } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { Loan, LoanRequestBody, LoanTerms } from '@app/records/credit';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { LoansService } from '@app/services/loans.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import type { LoanCost } from './loan-cost';
import { LoanNavigation } from './loan-navigation';

interface LoanRequestInput {
  terms: Pick<LoanTerms, 'loanPurposeId' | 'loanPurposeName' | 'additionalCharges'>;
  cost: Pick<LoanCost, 'amount' | 'interest' | 'rate'>;
  days: number;
  productId: number | string;
}

/** The whole number at the start of a string, or `null`. */
const numberIn = (text: number | string): number | null => {
  const number = parseInt(String(text), 10);
  return isNaN(number) ? null : number;
};

export function requestBody({ terms, cost, days, productId }: LoanRequestInput, customerSystemUserId: string): LoanRequestBody {
  const profile = storage.record('sn-org-profile');
  const organization = storage.record('organization');
  return {
    input: {
      customerName: profile?.business_name,
      customerRealmIdentifier: storage.text('realmIdentifier'),
      customerSystemUserId,
      triggerName: profile?.business_name,
      triggererProfileId: profile?._id,
      triggererOrgId: organization?._id,
      triggererUserId: organization?.admin_id,
    },
    loanData: {
      loanAmount: cost.amount,
      loanPurposeId: terms.loanPurposeId,
      loanPurposeName: terms.loanPurposeName,
      tenureDays: days,
      interestAmount: cost.interest,
      interestAmountPct: cost.rate,
      additionalCharges: terms.additionalCharges,
      totalDisbursal: cost.amount,
      loanParentId: numberIn(storage.text('loanParentId')),
      loanProgramId: numberIn(storage.text('loanProgramId')),
      loanProductId: numberIn(productId),
    },
  };
}

/** Sends a loan request and opens its chat. If the response is lost, a retry finds the earlier request instead of creating a second one. */
export class LoanRequest {
  private readonly loans = inject(LoansService);
  private readonly navigation = inject(LoanNavigation);
  private readonly nav = inject(NavController);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);

  private readonly once = new SentOnce<LoanRequestBody, Loan & { id?: number | string }, 'loanData'>('LoanRequest', '', {
    latest: () => this.loadExisting(),
    storedMembers: ['loanData'],
    createdAt: ({ requestedDate }) => requestedDate,
    // A list may leave out the amount or the days.
    isSame: ({ requestedAmount, requestedTenureInDays, currencyDetail }, { loanData: { loanAmount, tenureDays } }) =>
      isSameAmount(requestedAmount ?? loanAmount, loanAmount, currencyDetail?.currency_code) &&
      Number(requestedTenureInDays ?? tenureDays) === tenureDays,
  });
  readonly sending = new Sending({ waiting: this.once.waiting });

  /** The existing requests and loans. A request that is paid out becomes a loan with a new ID, but keeps its chat room. */
  private loadExisting() {
    const all = { skip: 0, limit: 100 };
    return forkJoin([this.loans.getRequestLoanList(all), this.loans.getActiveLoanList({ ...all, loanKey: 'active-loans' })]).pipe(
      map(([requests, { activeLoansLimit }]) =>
        [...(requests ?? []), ...(activeLoansLimit ?? [])].map(row => ({
          ...row,
          id: row.roomId ?? (row.loanRequestId ? `request ${row.loanRequestId}` : `loan ${row.loanId}`),
        })),
      ),
    );
  }
  /** If a request from an earlier visit did arrive, tells the user and opens the dashboard: the form would send a second one. */
  async checkEarlierRequest(onAccepted: () => Promise<unknown>): Promise<void> {
    if (!this.once.isUnsure) return;
    await this.sending.send(async () => {
      const earlier = await this.once.arrived().catch(() => undefined);
      if (!earlier) return;
      await onAccepted();
      this.showEarlierRequest(earlier);
      await this.nav.navigateBack(`/${routingURL.ZgLoanDashboardPage}`);
    });
  }
  private showEarlierRequest({ requestedAmount: amount, currencyDetail }: Loan): void {
    const sum = sumText({ amount, currency: currencyDetail?.currency_code });
    void this.util.presentToast(translate('earlier-request-arrived', { amount: sum }));
  }

  /** Calls `onAccepted` once the request has arrived, before the dashboard opens. */
  async submit(body: LoanRequestBody, sourcePage: string, onAccepted: () => Promise<unknown>): Promise<void> {
    if (this.sending.isBusy()) return;
    this._aws.triggerTraderEvent(TraderEventType.Zoltra_credit_submit_request, { buttonName: 'Submit Request', sourcePage });
    await this.sending.send(async () => {
      const roomOf = (answer: { success: boolean; data?: { 'create-room'?: { data?: { room_id?: string } } } }) => {
        // The service may report a refusal in a successful response.
        if (answer.success !== true) throw new Failure(400, answer);
        return answer.data?.['create-room']?.data?.room_id;
      };
      const sent = await this.once.send(body, request => this.loans.loanRequestSubmit(request).pipe(map(roomOf)));
      if (!sent) return;
      await onAccepted();
      // An earlier request for another amount has arrived after all, so this one wasn't sent.
      if (sent.isOther) this.showEarlierRequest(sent.found);
      else void this.util.presentToast(translate('Request submit successfully'));
      await this.nav.navigateBack(`/${routingURL.ZgLoanDashboardPage}`);
      const room = sent.found ? sent.found.roomId : sent.answer;
      if (room && !sent.isOther) this.navigation.openChat(room);
    });
  }
  leave(): void {
    this.sending.waiting.cancel();
  }
}
