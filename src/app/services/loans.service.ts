import { Injectable } from '@angular/core';
import { tap } from 'rxjs';
import { environment } from '@env';
import { path, query } from '@app/core/address';
import { appNameHeader, BackEnd, bases } from '@app/core/back-end';
import { entriesOf } from '@app/core/entries';
import { numberOf } from '@app/core/numbers';
import { primaryUser } from '@app/core/session';
import type { Data, FieldValues, WorkflowRunRequest } from '@app/records/app';
import type * as credit from '@app/records/credit';
import type { Paging } from '@app/records/lists';

const { social_network_base_url, omsBaseUrl, loansServiceUrl, iamBaseUrl, payment_url, repayBaseUrl } = bases;

type LoanIdRequest = WorkflowRunRequest<{ loanId: number | string }>;

/** Loans for a trade, buying now and paying later, repayments, and the documents that lenders ask for. */
@Injectable({ providedIn: 'root' })
export class LoansService extends BackEnd {
  // Loan products and limits

  readonly getLoanProductList = () =>
    this.get<{ externalId: string; childProducts: credit.LoanProduct[] }[]>(loansServiceUrl, '/loan-products');
  readonly getLoanProductId = (product: { realmIdentifier: string; systemUserId: string; id: number | string }) =>
    this.get<credit.LoanTerms>(loansServiceUrl, path`/loan-products/${product.realmIdentifier}/${product.systemUserId}/${product.id}`);
  readonly getAvailableLimitDetail = () =>
    this.get<Data<{ allowedLimit: number; approvedLimit: number; loanParentId: number }>>(loansServiceUrl, '/loan-products/pg-details');
  readonly getMalaysiaLimit = () =>
    this.financialProducts<credit.FinancialProducts>(loansServiceUrl).pipe(
      tap(products => {
        for (const entry of entriesOf(products?.data)) {
          entry.currency_code ??= products.organizationCurrency?.currency_code;
          // These limits have no status of their own: a business that has one was approved for it.
          if (entry.limit?.some(({ overAllAmount }) => numberOf(overAllAmount))) entry.transactionStatus ??= 'APPROVED';
        }
      }),
    );
  readonly getLendersList = () => this.get<Data<credit.LenderApplication[]>>(social_network_base_url, '/credit-application');

  // Loans and loan requests

  readonly loanRequestSubmit = (request: credit.LoanRequestBody) =>
    this.runForLoan<{ success: boolean } & Data<{ 'create-room'?: Data<{ room_id: string }> }>>('vemo-tf-create-loan-request', request, {
      'x-tq-system-user-id': this.user_id,
    });
  readonly getRequestLoanList = (part: Paging) => this.get<credit.Loan[]>(loansServiceUrl, '/loan-request', part);
  readonly getActiveLoanList = (filter: Paging & { loanKey: 'active-loans' | 'past-loans' }) =>
    this.get<{ activeLoansLimit: credit.Loan[]; count: number }>(loansServiceUrl, '/loan-request/loan-applications', filter);
  readonly getLoanDetail = (loan: {
    realmIdentifier: string;
    systemUserId: string;
    loanProgramId: number | string;
    isDomestic: boolean;
    key: 'loanId' | 'loanRequestId';
    loanId: number | string;
  }) =>
    this.get<Data<credit.Loan>>(loansServiceUrl, path`/loan-request/${loan.realmIdentifier}/${loan.systemUserId}/${loan.loanProgramId}`, {
      isDomestic: loan.isDomestic,
      [loan.key]: loan.loanId,
    });
  readonly getLoanStatusAndCount = () => this.post<{ loanCount: number }>(loansServiceUrl, '/loan-request/loanStatusAndCount');
  readonly getLoan = (loanId: number | string) =>
    this.runForLoan<{ success: boolean } & Data<Data<credit.ChildLoan>>>('get-loan', { input: { loanId } }, appNameHeader);
  readonly getLoanAggreementDownload = (loanId: number | string) =>
    this.runForLoan<Data<{ 'lsp-get-loan-agreement-document-url': string }>>('lsp-get-loan-agreement-document-url', { input: { loanId } });
  readonly getDownloadKFSDocument = (body: WorkflowRunRequest<{ loanId: number | string; userBearerToken: string }>) =>
    this.run<Data<{ name: string; url: string }>>('vemo-download-kfs-document', body, {
      user: this.borrower,
      base: payment_url,
    });

  // Repaying a loan

  readonly getLoanRepaymentAccountList = (body: LoanIdRequest) =>
    this.runForLoan<Data<credit.RepaymentAccountRecord>>('loan-repayment-account', body);
  readonly getLoanSummary = (body: LoanIdRequest) => this.runForLoan<Data<Data<credit.LoanSummaryRecord>>>('loan-summary', body);
  /** Pays from the wallet, confirmed by the one-time code that the user has typed. */
  readonly validateLoanRepayment = (body: WorkflowRunRequest<credit.WalletRepayment>) =>
    this.runForLoan<Data<{ _SELF: { id: number } }>>('bank-transfer', body, appNameHeader);
  readonly getPaymentTransactionList = (filter: credit.LoanTransactionQuery) =>
    this.cashTransactions({
      fromDate: filter.fromDate,
      toDate: filter.toDate,
      transactionRefType: filter.transactionRefType,
      ignoreUser: true,
      transactionRefIdIn: filter.loanId,
      pageSize: filter.pageSize,
      pageNo: filter.pageNo,
      sendExtraDetails: true,
      transactionType: filter.transactionType,
    });
  /** Opens an order at the payment gateway. */
  readonly initiateLoanRepayment = (repayment: credit.RepaymentInitiationBody) =>
    this.post<credit.RepaymentInitiation>(
      repayBaseUrl,
      path`/api/v1/bnpl/realm/${this.realm_identifier}/user/${this.borrower}/repayments/action/initiate`,
      repayment,
      this.credential,
    );
  /** Reports how the checkout ended. The response header `Location` holds the next page; the body may not be JSON. */
  readonly razorpayCallBackUrlApi = (
    order: { partnerOrderId: string; repaymentTransactionId: string; appId: string | number },
    outcome: string,
  ) =>
    this.http.post(
      environment.razorpay_success_base_url + '/tqpay/api/v1/bnpl/razorpay/transaction/repayments/action/success' + query(order),
      outcome,
      { headers: { 'Content-Type': 'application/x-www-form-urlencoded' }, observe: 'response', responseType: 'text' },
    );

  // Buy now, pay later

  readonly getRepayLoansList = ({ contactNumber }: { contactNumber?: string }) =>
    this.runForLoan<Data<credit.MultiLocLoanDetails>>('get-multi-loc-loan-details-v2', {
      input: { userId: this.borrower, contactNumber },
    });
  readonly getChildLoanProducts = (parentProductId: number) =>
    this.runForLoan<Data<{ childProducts: credit.ChildLoanProduct[] }>>('child-loan-products-v2', {
      input: { parentProductIds: [parentProductId] },
    });
  readonly getLoanRepaymentDetails = (body: WorkflowRunRequest<{ loanId: number | string; calculateRepaymentDetails: true }>) =>
    this.runForLoan<Data<credit.DrawdownRepayment>>('zoltra-one-loan-repayment-details', body);
  readonly getValidateAndReconcileLoan = (
    body: WorkflowRunRequest<{ loanId: number | string; userId: string; totalOutStandingAmount: string }>,
  ) => this.runForLoan('validate-and-reconcile-loan-due', body);
  readonly getRazorPayLimits = (body: LoanIdRequest) =>
    this.runForLoan<Data<credit.CheckoutLimits>>('get-razorpay-payment-methods-and-limits', body);
  readonly getTfLoanRepayment = (body: WorkflowRunRequest<{ loanId: number; repaymentAmount: number; providerId: 'ZOLTRA_ONE' }>) =>
    this.runForLoan<Data<credit.RepaymentInitiation>>('tf-loan-repayment', body);
  readonly getRepayTransactions = (body: WorkflowRunRequest<{ transactionId: string; loanId: string }>) =>
    this.runForLoan<Data<credit.RepaymentTransaction>>('zoltra-one-fetch-transaction-details-v2', body);
  /** The items that were bought with the loan. */
  readonly getPaymentMilestoneAndOrderDetails = (contractId: string) =>
    this.get<Data<Data<{ Order: { ItemDocuments: { itemName: string }[] } }>>>(
      omsBaseUrl,
      path`/order/get-payment-milestone/${contractId}`,
      {},
      { 'api-version': '2' },
    );

  // Documents that a lender asks for again

  readonly docRecollectionCheck = (
    body: WorkflowRunRequest<{ loanIds: (number | string | null)[]; flow: 'LOC'; userId: string; realmId: string }>,
  ) => this.runForLoan<Data<{ recollectionDocs: credit.RecollectionCheck[] }>>('fetch-documents-to-recollect', body);
  readonly searchloanactions = (body: WorkflowRunRequest<{ loanId: number | string; query: string }>) =>
    this.runForLoan<Data<{ actions: credit.LoanAction[] }>>('search-loan-actions', body);
  readonly lenderDocRecollectionTask = (body: WorkflowRunRequest<{ loanId: number | string; flow: 'LOC' }>) =>
    this.runForLoan<Data<credit.RecollectionTasks>>('lender-document-recollection-tasks', body);
  readonly getLoanDetailsById = (body: LoanIdRequest) =>
    this.runForLoan<Data<Pick<credit.LocLoan, 'loan'>>>('get-loan-details-by-id-v2', body);
  readonly recollectGetLoanDetails = (body: LoanIdRequest) =>
    this.runForLoan<Data<Pick<credit.LocLoan, 'loan'>>>('recollect-get-loan-details-by-id', body);
  readonly getMandateStatuses = (body: WorkflowRunRequest<{ lenderIds: number[] }>) =>
    this.runForLoan<Data<{ lenderWiseMandates: credit.LenderMandates[] }>>('lsp-user-lender-mandate-get-v2', body);
  readonly lspRetriggerMandate = (body: WorkflowRunRequest<{ loanId: number | string; id: string }>) =>
    this.runForLoan<Data<{ mandateId: string }>>('lsp-retrigger-user-lender-mandate', body);
  readonly lspRetriggerLoanAgreement = (body: LoanIdRequest) =>
    this.runForLoan<Data<{ documentId: string }>>('lsp-retrigger-loan-agreement', body);
  readonly updateLoanAdditionalInfo = (body: WorkflowRunRequest<{ loanId: number | string; refType: string; refId: string }>) =>
    this.runForLoan('create-loan-additional-info', body);
  readonly submitRecollectedDocs = (body: WorkflowRunRequest<{ id: number | string; assetNames: string[]; loanSubType: string }>) =>
    this.runForLoan('recollect-tasks-submit', body);
  readonly recollectGetVideoKycUrl = (body: WorkflowRunRequest<{ digitalAssetId: number; loanId: number | string; status: string }>) =>
    this.runForLoan<Data<{ url: string }>>('recollect-get-video-kyc-url', body);
  readonly pushEventToStateMachine = (body: WorkflowRunRequest<{ loanId: number | string; eventName: string }>) =>
    this.runForLoan('loan-send-event-to-state-machine', body);
  readonly getMatrixCredentials = (body: WorkflowRunRequest<{ userId: string }>) =>
    this.runForLoan<Data<{ token: string; mUserId: string }>>('get-my-matrix-credentials', body);
  readonly fetchRolePrivileges = () =>
    this.get<{ roles: string[]; privileges: string[] }>(
      iamBaseUrl,
      path`/api/v1/realms/${this.realm_identifier}/users/${this.borrower}/roles-privileges`,
    );

  // Configuration

  /** Settings of the pages for bank accounts, despite the name. */
  readonly getTradeFinanceSystemConfig = <T>(type: string) => this.displayConfig<FieldValues<T>>(type);
  readonly getLoanRangeBarHide = (type: string) => this.displayConfig<FieldValues<{ flag: boolean }>>(type);
  /** Reads any setting, not only a lender's id. */
  readonly getLenderIdBySystemConfig = <T = string>(key: string) => this.systemConfig<T>(key);
  readonly getPoweredBySystemConfig = (key: string) => this.systemConfig<string>(key);

  /** The ID of the borrower: the business's primary user, if it has one. */
  get borrower(): string {
    return primaryUser('_id');
  }
  private runForLoan<T>(service: string, body: object, headers?: Record<string, string>) {
    return this.run<T>(service, body, { user: this.borrower, headers });
  }
}
