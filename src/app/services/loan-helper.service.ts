import { inject, Injectable } from '@angular/core';
import { firstValueFrom, map, type Observable, tap } from 'rxjs';
import { entriesOf } from '@app/core/entries';
import { orElse } from '@app/core/pending-request';
import { storage } from '@app/core/storage';
import type { LoanAction, LoanLimit, LocLoan } from '@app/records/credit';
import { LENDER_MAP } from '@app/zg-loan/lender-papers/lenders';
import {
  agreementStatusOf,
  DamHelper,
  isSubmitDisabled,
  formattedAgreementDetails,
  formattedMandateDetails,
  getLoanActionStatus,
  isSubmitHidden,
  mandateOf,
} from '@app/zg-loan/lender-papers/paper-rules';
import { LOAN_SUBTYPE } from '@app/zg-loan/zg-loan-enum.service';
import { LoansService } from './loans.service';

/** The loan types that pay a buyer's purchases. */
const PAYS_SELLERS: readonly string[] = [LOAN_SUBTYPE.COUNTER_PARTY_TRADE_FINANCE, LOAN_SUBTYPE.PAYMENT_ASSURANCE_BNPL];

const RECOLLECT_LOAN_ACTIONS = 'action=in=(DOC_UPLOAD, DOC_VERIFICATION, LIMIT_ACCEPTANCE, RECOLLECTION_SUPPORT)';

/** Interprets the lenders' responses about a loan for the borrower. */
@Injectable({ providedIn: 'root' })
export class LoanHelperService {
  private readonly loans = inject(LoansService);

  appendLimitToLoans(locLoans?: readonly LocLoan[], limits?: readonly LoanLimit[]): LocLoan[] {
    return entriesOf(locLoans).map(entry => ({
      ...entry,
      limit: limits?.find(limit => String(limit.identifier) === String(entry.loan.id)),
    }));
  }

  /** The lines of credit that can pay sellers now, each with the loans that did so. */
  getEligibleBnplLoans(loansWithLimit: readonly LocLoan[]): LocLoan[] {
    return loansWithLimit
      .filter(({ limit }) => {
        const share = limit?.limitAtSubTypeLevel?.find(l => l.loanSubType?.toUpperCase() === LOAN_SUBTYPE.PAYMENT_ASSURANCE_BNPL);
        return (share?.maxDrawingPowerPercentage ?? 0) > 0;
      })
      .map(entry => ({ ...entry, childLoans: (entry.childLoans ?? []).filter(loan => PAYS_SELLERS.includes(loan.loanSubType)) }));
  }

  /** The first line of credit, if it can pay sellers. */
  getBnplLoans(): Observable<LocLoan[]> {
    const contactNumber = storage.record('organization')?.organization_phone_number?.phone_number;
    return this.loans
      .getRepayLoansList({ contactNumber })
      .pipe(map(({ data }) => this.getEligibleBnplLoans(this.appendLimitToLoans(data?.locLoans, data?.limits?.limits).slice(0, 1))));
  }

  // Documents that a lender asks for again

  private readonly fetchLoanActions = (loanId: number) =>
    this.loans.searchloanactions({ input: { loanId, query: RECOLLECT_LOAN_ACTIONS } }).pipe(map(({ data }) => data.actions ?? []));
  private readonly lenderDocRecollectionTask = (loanId: number) =>
    this.loans.lenderDocRecollectionTask({ input: { loanId, flow: 'LOC' } }).pipe(map(({ data }) => data));

  /** Loads all of a lender's data on one loan, one request after the other. */
  private async useLenderDocsApis(loanId: number, lenderId: number) {
    const warn = (error: unknown) => console.warn('Error fetching loan actions:', error);
    const loanActions = await firstValueFrom(orElse(this.fetchLoanActions(loanId).pipe(tap({ error: warn })), [] as LoanAction[]));
    const documentData = await firstValueFrom(orElse(this.lenderDocRecollectionTask(loanId), undefined));
    const loanData = (await firstValueFrom(this.loans.getLoanDetailsById({ input: { loanId } }))).data;
    const mandatesDetails = (await firstValueFrom(this.loans.getMandateStatuses({ input: { lenderIds: [lenderId] } }))).data;
    const statusOf = (action: string) => getLoanActionStatus(loanActions, action);
    return {
      loanActions,
      documentData,
      loanData,
      mandatesDetails,
      isLimitAcceptancePending: !['NO_STATUS', 'DONE'].includes(statusOf('LIMIT_ACCEPTANCE')),
      isUserTicketCreationCompleted: statusOf('DOC_UPLOAD') === 'DONE',
      isDocScreeningPending: ['PENDING', 'IN_PROGRESS'].includes(statusOf('DOC_VERIFICATION')),
    };
  }

  /** The state of the loan agreement and of the direct debit mandate. */
  private async useESignENachHandler(loanId: number, lenderId: number) {
    const known = await this.useLenderDocsApis(loanId, lenderId);
    const infos = known.loanData?.loan?.additionalInfos;
    const entry = known.mandatesDetails?.lenderWiseMandates?.find(mandates => String(mandates.lenderId) === String(lenderId));
    const mandate = mandateOf(entry);
    const agreement = formattedAgreementDetails(agreementStatusOf(infos), '', infos?.['LOAN_AGREEMENT_REDIRECTION_MESSAGE']);
    const [formattedAgreementStatus, isAgreementDisabled, agreementSubTitle] = agreement;
    const [formattedMandateStatus, isMandateDisabled, mandateSubTitle] = formattedMandateDetails(entry, mandate, '', '', lenderId);
    return {
      ...known,
      formattedAgreementStatus,
      isAgreementDisabled,
      agreementSubTitle,
      formattedMandateStatus,
      isMandateDisabled,
      mandateSubTitle,
      mandate,
      umrn: mandate?.umrn,
    };
  }

  /** Everything that the lender still needs from the borrower, and whether it can be submitted now. */
  async useLenderDocs(loanId: number, lenderId: number) {
    const signatures = await this.useESignENachHandler(loanId, lenderId);
    const { documentData, isDocScreeningPending, isUserTicketCreationCompleted } = signatures;
    const digitalAssets = DamHelper(documentData?.collectionRequest, documentData?.digitalAssets).finalDigitalAssets;
    const signed = [signatures.formattedAgreementStatus, signatures.formattedMandateStatus];
    return {
      useESignENachHandlerRes: signatures,
      digitalAssets,
      isDocScreeningPending,
      isLimitAcceptancePending: signatures.isLimitAcceptancePending,
      lenderFullName: LENDER_MAP[lenderId]?.FULL_NAME.toLowerCase() ?? '',
      hideSubmitButton: isSubmitHidden(digitalAssets, isDocScreeningPending),
      disableSubmitButton: isSubmitDisabled(digitalAssets, signed, isUserTicketCreationCompleted || isDocScreeningPending),
    };
  }
}
