import { Injectable } from '@angular/core';
import { map } from 'rxjs';
import { environment } from '@env';
import { path } from '@app/core/address';
import { appNameHeader, BackEnd, bases } from '@app/core/back-end';
import { entriesOf } from '@app/core/entries';
import { primaryUser } from '@app/core/session';
import type { Data, WorkflowRunRequest } from '@app/records/app';
import type * as credit from '@app/records/credit';
import type { LegalType } from '@app/records/lists';
import type { BankStatement, ProofConfig, VerificationDocument } from '@app/records/verification';

const { baseurl, social_network_base_url, workflowBaseUrl } = bases;

/** The credit line that guarantees payments: the application, the signatures, and the documents it needs. */
@Injectable({ providedIn: 'root' })
export class PgService extends BackEnd {
  // Workflow services that run as the business's primary user

  fetchPgProductList() {
    const userRealmId = Number(this.applicant);
    const input = { isLineOfCredit: true, default_tag: [], loanProductIdDefaultList: [], userRealmId, providerName: 'vemo' };
    return this.runForLine<credit.GuaranteeProducts>('pg-products-fetch-apply', { input }, this.credentialOf(this.user_id));
  }
  fetchPgDetail() {
    const input = { userId: this.applicant, status: [100, 110, 120, 200], providerName: 'vemo' };
    return this.runForLine<unknown>('fetch-pg-details', { input }, this.credentialOf(this.applicant));
  }
  readonly applyForPg = (body: WorkflowRunRequest<credit.GuaranteeApplication>) =>
    this.runForLine<Data<{ 'pg-program-approve-data'?: Data<{ 'update-loan-additional-info'?: Data<{ loanId: number }[]> }> }>>(
      'vemo-pg-program-approve',
      body,
    );
  readonly loanEligibilityTicketCreation = (body: WorkflowRunRequest<{ loanId: number }>) =>
    this.runForLine('loan-scan-eligibility-ticket-creation', body);
  readonly updateLoanAdditionalInfo = (
    body: WorkflowRunRequest<{ loanId: number; refType: string; refId: string; providerName: 'vemo' }>,
  ) => this.runForLine('create-loan-additional-info', body);
  readonly triggerESignDigio = (body: WorkflowRunRequest<credit.AgreementRequest>) =>
    this.runForLine<Data<Data<{ LOAN_AGREEMENT_DOCUMENT_ID: string; LOAN_AGREEMENT_TRANSACTION_ID: string }>>>(
      'lsp-create-loan-agreement',
      body,
    );
  readonly getAllLoans = () => this.runForLine<{ success: boolean } & Data<Data<(credit.Loan & { id: number })[]>>>('get-all-loans', {});
  readonly tryRetriggerEnach = (
    body: WorkflowRunRequest<{ lenderId: number; partner: 'digio'; loanId: number; mandateInfo: object; retrigger: true }>,
  ) => this.runForLine<Pick<credit.Mandate, 'id' | 'mandateId' | 'transactionId' | 'lenderId'>>('lsp-user-lender-mandate-save', body);
  readonly tryUpdateEnachRedirectionStatus = (
    body: WorkflowRunRequest<{ lenderId: number; partner: 'digio'; body: { id: number; mandateRedirectionStatus: string } }>,
  ) => this.runForLine<unknown>('lsp-user-lender-mandate-update', body);

  // The page where the user submits the bank statement

  readonly uploadBankStatement = (body: WorkflowRunRequest<credit.BankStatementRequest>, realm: string | undefined, user: string) =>
    this.post<BankStatementPage>(
      workflowBaseUrl,
      path`/${realm || this.realm_identifier}/${user}/v1/execution/service/runWithNoAuth/perfios-bank-statements-link`,
      body,
    );
  readonly fetchDocumentFromNetBanking = (body: WorkflowRunRequest<credit.BankStatementRequest>, realm: string | undefined, user: string) =>
    this.run<BankStatementPage>('perfios-bank-statements-link', body, { realm: realm || undefined, user });

  // Company forms, documents, configuration

  readonly pgBusinessTypeList = () => this.get<LegalType[]>(social_network_base_url, '/legal-entity-type/get-legal-entity-type-list');
  /** The documents that prove who a business is. */
  readonly getPGDocumentList = (legalType: string) => this.displayConfig<ProofConfig>('kyc-doc', { legalType });
  readonly submitPGDocs = (papers: {
    verification_document: VerificationDocument[];
    userTypeActionId: number;
    legalType: string;
    userType: string;
    type: string;
    actionName: string;
    mandatoryDocPresCheck?: boolean;
  }) => this.patch(social_network_base_url, '/kyc-request/submit-kyc-doc', papers);
  readonly getUserPgDetails = (profileId: string) =>
    this.get<{ pgConsumed: number }>(social_network_base_url, path`/sn-org-profile/get-pg-details/${profileId}`);
  /** The newest documents first. */
  readonly fetchDocumentStatus = ({ docType, userId }: { docType: 'BANK_STATEMENT'; userId: string }) =>
    this.get<BankStatement[] | null>(social_network_base_url, '/global/fetch-documents', { docType, userId }).pipe(map(entriesOf));
  readonly configureDocumentUpload = (feature: string) => this.featurePermission(feature);
  /** The IDs of the loan products that are credit lines. */
  readonly getValueBySystemConfig = () => this.systemConfig<(number | string)[]>(environment.loanProductKey);
  readonly getUserTypeActionBySystemConfig = (key: string) => this.systemConfig<{ userTypeActionName: string }[]>(key);
  readonly makeUserPrimary = (organizationId: string, userId: string) =>
    this.post(baseurl, path`/onboard-business-users/make-user-primary/${organizationId}/${userId}`, null);
  readonly getTradeFinanceSystemConfig = <T>(type: string) => this.displayConfig<T>(type);

  private get applicant(): string {
    return primaryUser('registry_user_id');
  }
  private credentialOf(user: string) {
    return { ...this.credential, 'x-tq-system-user-id': user };
  }
  private runForLine<T>(service: string, body: object, headers?: Record<string, string>) {
    return this.run<T>(service, body, { user: this.applicant, headers: { ...headers, ...appNameHeader } });
  }
}

/** The URL of the bank's page where the statement is submitted. */
type BankStatementPage = Data<Data<{ transactionLink: { url: string } }>>;
