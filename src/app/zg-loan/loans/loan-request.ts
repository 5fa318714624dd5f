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
import { LoanWays } from './loan-ways';

interface WantedLoan {
  terms: Pick<LoanTerms, 'loanPurposeId' | 'loanPurposeName' | 'additionalCharges'>;
  cost: Pick<LoanCost, 'amount' | 'interest' | 'rate'>;
  days: number;
  productId: number | string;
}

/** A whole number out of a text; nothing when there is none. */
const numberIn = (text: number | string): number | null => {
  const number = parseInt(String(text), 10);
  return isNaN(number) ? null : number;
};

export function requestBody({ terms, cost, days, productId }: WantedLoan, customerSystemUserId: string): LoanRequestBody {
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

/** Asks a lender for a loan, once, whatever becomes of the answer. The loan's chat opens with it. */
export class LoanRequest {
  private readonly loans = inject(LoansService);
  private readonly ways = inject(LoanWays);
  private readonly nav = inject(NavController);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);

  private readonly once = new SentOnce<LoanRequestBody, Loan & { id?: number | string }, 'loanData'>('LoanRequest', '', {
    latest: () => this.asked(),
    lasting: ['loanData'],
    madeOn: ({ requestedDate }) => requestedDate,
    isSame: ({ requestedAmount, requestedTenureInDays, currencyDetail }, { loanData }) =>
      isSameAmount(requestedAmount, loanData.loanAmount, currencyDetail?.currency_code) &&
      Number(requestedTenureInDays) === loanData.tenureDays,
  });
  readonly sending = new Sending({ waiting: this.once.waiting });

  /** A request becomes a loan as soon as the lender has paid it out. Only its chat stays the same; each kind is numbered apart. */
  private asked() {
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
  /** Says so when a request has arrived after all that was sent on an earlier visit. */
  async tellArrived(): Promise<void> {
    const earlier = await this.once.arrived().catch(() => undefined);
    if (earlier) this.tell(earlier);
  }
  private tell({ requestedAmount: amount, currencyDetail }: Loan): void {
    const sum = sumText({ amount, currency: currencyDetail?.currency_code });
    void this.util.presentToast(translate('earlier-request-arrived', { amount: sum }));
  }

  /** `made` closes what lies over the page, before the user is led on. */
  async submit(body: LoanRequestBody, sourcePage: string, made: () => Promise<unknown>): Promise<void> {
    if (this.sending.isBusy()) return;
    this._aws.triggerTraderEvent(TraderEventType.Zoltra_credit_submit_request, { buttonName: 'Submit Request', sourcePage });
    await this.sending.send(async () => {
      const accepted = (answer: { success: boolean; data?: { 'create-room'?: { data?: { room_id?: string } } } }) => {
        if (answer.success !== true) throw new Failure(400, answer);
        return answer.data?.['create-room']?.data?.room_id;
      };
      const sent = await this.once.send(body, request => this.loans.loanRequestSubmit(request).pipe(map(accepted)));
      if (!sent) return;
      await made();
      if (sent.isOther) this.tell(sent.found);
      else void this.util.presentToast(translate('Request submit successfully'));
      await this.nav.navigateBack(`/${routingURL.ZgLoanDashboardPage}`);
      const room = sent.found ? sent.found.roomId : sent.answer;
      if (room && !sent.isOther) this.ways.chat(room);
    });
  }
  leave(): void {
    this.sending.waiting.leave();
  }
}
