import { Injectable } from '@angular/core';
import type { LoanLimit, LocLoan } from '@app/records/credit';
import { LOAN_SUBTYPE } from '@app/zg-loan/zg-loan-enum.service';

/** Loans with which a buyer's purchases are paid. */
const PAYS_SELLERS: readonly string[] = [LOAN_SUBTYPE.COUNTER_PARTY_TRADE_FINANCE, LOAN_SUBTYPE.PAYMENT_ASSURANCE_BNPL];

/** What a lender's answers about a loan mean for the borrower. */
@Injectable({ providedIn: 'root' })
export class LoanHelperService {
  appendLimitToLoans(locLoans: readonly LocLoan[] = [], limits: readonly LoanLimit[] = []): LocLoan[] {
    return locLoans.map(entry => ({ ...entry, limit: limits.find(limit => String(limit.identifier) === String(entry.loan.id)) }));
  }

  /** The lines of credit from which sellers can be paid now, each with the loans that did so. */
  getEligibleBnplLoans(loansWithLimit: readonly LocLoan[]): LocLoan[] {
    return loansWithLimit
      .filter(({ limit }) => {
        const share = limit?.limitAtSubTypeLevel?.find(l => l.loanSubType?.toUpperCase() === LOAN_SUBTYPE.PAYMENT_ASSURANCE_BNPL);
        return (share?.maxDrawingPowerPercentage ?? 0) > 0;
      })
      .map(entry => ({ ...entry, childLoans: (entry.childLoans ?? []).filter(loan => PAYS_SELLERS.includes(loan.loanSubType)) }));
  }

  /** A lender who wants a consent by click, even one still to be given, wants no signature. */
  checkEsignIsCompleted({ loan }: LocLoan): boolean {
    const is = (info: string, status: string) => loan.additionalInfos?.[info]?.toUpperCase() === status;
    return is('CLICK_WRAP_AGREEMENT_CONSENT', 'PENDING') || is('LOAN_AGREEMENT_STATUS', 'COMPLETED');
  }

  checkEnachIsCompleted({ mandate }: LocLoan): boolean {
    return !!mandate?.eligible;
  }
}
