import { Injectable } from '@angular/core';
import { OWN_PAYMENT } from '@app/bnpl/consent';
import { entriesOf } from '@app/core/entries';
import { numberOf } from '@app/core/numbers';
import type { Approval, ChildLoan, ContractHistory, LoanCollateral } from '@app/records/credit';
import {
  COLLATERAL_INFO_TYPE,
  LOAN_STATUS,
  LOAN_SUBTYPE,
  LOANS_APPROVAL_STATUS,
  TRANSACTION_STATUS,
} from '@app/zg-loan/zg-loan-enum.service';

/** A loan of the business in the list of its contracts. */
export interface ContractLoanRow extends ChildLoan {
  transactionType: 'CREDIT' | 'DEBIT';
  transactionStatus?: keyof typeof TRANSACTION_STATUS;
  amount?: number | string;
  date: Date;
  /** The name of the seller who is paid with the loan. */
  transactionName?: string;
  /** `false` for a trade loan, which has no contract. */
  contractId?: string | false;
  loanId: number;
  buyerContractStatus?: string;
  /** The buyer is paying for the order directly. */
  isBeingPaid: boolean;
}

/** The party type of the seller in a contract. */
const SELLER = 2;

const STATUS: Partial<Record<string, keyof typeof TRANSACTION_STATUS>> = {
  [LOAN_STATUS.ACTIVE]: TRANSACTION_STATUS.SUCCESS,
  [LOAN_STATUS.CLOSED_OBLIGATIONS_MET]: TRANSACTION_STATUS.SUCCESS,
  [LOAN_STATUS.CLOSED_WRITTEN_OFF]: TRANSACTION_STATUS.SUCCESS,
  [LOAN_STATUS.CLOSED_RESCHEDULE_OUTSTANDING_AMOUNT]: TRANSACTION_STATUS.SUCCESS,
  [LOAN_STATUS.APPROVED]: TRANSACTION_STATUS.IN_PROGRESS,
  [LOAN_STATUS.SUBMITTED_AND_PENDING_APPROVAL]: TRANSACTION_STATUS.IN_PROGRESS,
  [LOAN_STATUS.REJECTED]: TRANSACTION_STATUS.FAILED,
  [LOAN_STATUS.DRAFT]: TRANSACTION_STATUS.CONSENT_PENDING,
  [LOAN_STATUS.BLOCKED]: TRANSACTION_STATUS.AUTHORISED,
};

/** Combines the business's loans and their contracts into one list. */
@Injectable({ providedIn: 'root' })
export class ContractService {
  getActiveLoanList(history: ContractHistory | null | undefined): ContractLoanRow[] | undefined {
    return history ? entriesOf(history.loans).map(loan => this.mapLoans(loan, history.collateral)) : undefined;
  }

  mapLoans(loan: ChildLoan, collaterals?: LoanCollateral[]): ContractLoanRow {
    const isTradeLoan = loan.loanSubType === LOAN_SUBTYPE.TRADE_FINANCE;
    const { name, contractId, buyerContractStatus } = this.getCollateral(loan.id, collaterals);
    const contract = this.getLoanCollateralByAdditionalInfo(collaterals, COLLATERAL_INFO_TYPE.BNPL_CHILD_LOAN_ID, String(loan.id));
    const approvals = contract?.payload?.approvals;
    const status = this.loanTransactionStatus(loan.loanStatus, this.isConsentReject(approvals), this.isConsentPending(approvals));
    return {
      ...loan,
      transactionType: isTradeLoan ? 'CREDIT' : 'DEBIT',
      transactionStatus: status,
      amount: this.loanTransactionAmount(loan, contract),
      date: new Date(loan.createdDate ?? NaN),
      transactionName: isTradeLoan ? 'Trade Loan' : name,
      contractId: isTradeLoan ? false : contractId,
      loanId: loan.id,
      // Nobody can decide on an offer that has ended.
      buyerContractStatus: status === TRANSACTION_STATUS.FAILED ? undefined : buyerContractStatus,
      isBeingPaid: loan.additionalInfos?.[OWN_PAYMENT] === 'TRUE',
    };
  }

  /** The fields of a loan's row that come from its contract, which may write the loan's id with a leading zero. */
  getCollateral(loanId: number, collaterals?: LoanCollateral[]) {
    const payload = collaterals?.find(collateral =>
      additionalInfos(collateral).some(
        info => info.infoType === COLLATERAL_INFO_TYPE.BNPL_CHILD_LOAN_ID && Number(info.value) === Number(loanId),
      ),
    )?.payload;
    return {
      name: payload?.freeFlowEntityPartyDTOList?.find(party => numberOf(party?.partyType) === SELLER)?.name,
      contractId: payload?.externalReferenceId,
      buyerContractStatus: payload?.approvals?.find(approval => approval.role === 'BUYER')?.status,
    };
  }
  /** The first contract that contains exactly this value. */
  getLoanCollateralByAdditionalInfo(
    collaterals: LoanCollateral[] | undefined,
    infoType: string,
    value: string,
  ): LoanCollateral | undefined {
    return collaterals?.find(collateral => additionalInfos(collateral).some(info => info.infoType === infoType && info.value === value));
  }

  isConsentPending(approvals?: Approval[] | null): boolean {
    return !!approvals?.some(approval => approval.status?.toUpperCase() === LOANS_APPROVAL_STATUS.PENDING);
  }
  isConsentReject(approvals?: Approval[] | null): boolean {
    return !!approvals?.some(approval => approval.status?.toUpperCase() === LOANS_APPROVAL_STATUS.REJECTED);
  }

  loanTransactionStatus(loanStatus: string, isRejected: boolean, isPending: boolean): keyof typeof TRANSACTION_STATUS | undefined {
    // An unused loan counts as successful, unless its contract was rejected or is still pending.
    if (loanStatus === LOAN_STATUS.NOT_UTILISED) return isRejected || isPending ? TRANSACTION_STATUS.FAILED : TRANSACTION_STATUS.SUCCESS;
    return STATUS[loanStatus];
  }
  loanTransactionAmount(loan: ChildLoan, contract?: LoanCollateral): number | string | undefined {
    switch (loan.loanSubType) {
      case LOAN_SUBTYPE.PAYMENT_ASSURANCE_BNPL:
      case LOAN_SUBTYPE.COUNTER_PARTY_TRADE_FINANCE:
        return contract?.payload?.totalAmount;
      case LOAN_SUBTYPE.TRADE_FINANCE:
        if (loan.loanStatus === LOAN_STATUS.APPROVED) return loan.approvedPrincipal;
        if (loan.loanStatus !== LOAN_STATUS.ACTIVE) return loan.proposedPrincipal;
        return Number(loan.netDisbursalAmount) ? loan.netDisbursalAmount : loan.approvedPrincipal;
      default:
        return undefined;
    }
  }
}

const additionalInfos = (collateral: LoanCollateral) => collateral?.payload?.freeFlowEntityAdditionalInfoDTOList ?? [];
