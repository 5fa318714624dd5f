import { Injectable } from '@angular/core';
import { firstValueFrom, map, tap } from 'rxjs';
import { withoutEmptyTexts, path, pick } from '@app/core/address';
import { BackEnd, bases, failIfEmpty } from '@app/core/back-end';
import { entriesOf } from '@app/core/entries';
import { pageWithPartners } from '@app/core/existing-businesses';
import { primaryUser, rememberSession } from '@app/core/session';
import { storage } from '@app/core/storage';
import type {
  AccountManager,
  AppVersion,
  Consent,
  ConsentDocument,
  ConsentStatus,
  Data,
  InvitedUser,
  StoredFile,
  WorkflowRunRequest,
} from '@app/records/app';
import type * as credit from '@app/records/credit';
import type { Choice, City, Country, Currency, DocumentState, Language, ListQuery, Page, Paging, State, Unit } from '@app/records/lists';
import type { FinanceItem } from '@app/records/market';
import type * as network from '@app/records/network';
import type * as orders from '@app/records/orders';
import type * as people from '@app/records/people';
import type * as verification from '@app/records/verification';
import { approveLineInUse } from '@app/zoltra-payment-guarantee/credit-line/signatures';
import { normalizeDeliveryNote } from './normalize-order';

const { baseurl, social_network_base_url, omsBaseUrl, loanBaseUrl, workflowKycUrl, damBaseUrl } = bases;

/** Removes results whose business no longer exists. */
function normalizeSearchResult({
  filtered_business,
  filtered_products,
  filtered_requirements,
}: network.SearchResult): network.SearchResult {
  const owned = <T extends { organization_id?: { _id?: unknown } }>(rows?: readonly T[]) =>
    (rows ?? []).filter(row => row?.organization_id?._id);
  return {
    filtered_business: owned(filtered_business),
    filtered_products: owned(filtered_products),
    filtered_requirements: owned(filtered_requirements),
  };
}

/**
 * The client of the platform's services that all areas of the app share. Requests are sent on subscription, and errors are left to the
 * caller.
 */
@Injectable({ providedIn: 'root' })
export class WebService extends BackEnd {
  /** The last video that was played, so that the page that opened the player can pause it. */
  video?: HTMLVideoElement;

  // The app and its user

  readonly getAppVersion = (build: { device: 'mobile'; os: string; version: string }) =>
    this.get<AppVersion>(baseurl, '/app-versions', build);
  readonly getUserDataByRealm = () =>
    this.get<people.UserDataBundle>(social_network_base_url, '/sn-org-profile/org/get-user-data').pipe(
      tap(() => (this.userData = { at: Date.now(), isCurrent: rememberSession() })),
    );
  private userData?: { at: number; isCurrent: () => boolean };
  /** Whether the user's records were loaded within the last `age` milliseconds, in the current session. */
  isUserDataNew(age: number): boolean {
    return !!this.userData?.isCurrent() && Date.now() - this.userData.at < age;
  }
  readonly updateUserDetails = (names: { first_name: string; last_name: string }, userId: string) =>
    this.patch<{ user: people.User }>(baseurl, path`/user/${userId}`, names);
  readonly updateUserDocumentPhoneNo = (body: WorkflowRunRequest<people.PhoneVerification>, realm: string, user: string) =>
    this.run<Data<{ user_phone_record: Pick<people.User, 'user_phone_number'> }>>('verify-user-phone', body, { realm, user });
  /** Reports where the app was started. */
  readonly getUserSession = (session: object) => this.post(baseurl, '/user/sessions', session);
  readonly postLoggerError = (log: { data: object; message: string }) => this.post(baseurl, '/client-logs', log);
  readonly getUnreadCount = (reader: Record<'organizationId' | 'organizationName' | 'profileId' | 'systemUserId', string | null>) =>
    this.post<{ count: number }>(social_network_base_url, '/room/unread-count', reader);
  readonly getInvitedUserList = (filter: ListQuery & { data_create_mode: string; isUserCreated: boolean | string }) =>
    this.get<Page<InvitedUser>>(baseurl, '/user/invited-users', filter);
  readonly createReqFeature = (wish: { email_id: string; title: string; description: string }) =>
    this.post(baseurl, '/feature-requests', wish);

  // Organisations

  readonly fetchExistingOrgs = (owner: { phone: string }) =>
    this.post<people.ExistingOrgRecord[]>(baseurl, '/organization/existing-organizations', owner);
  readonly onboardNewUser = (body: WorkflowRunRequest<people.OrgClaimRequest>) =>
    this.run<Data<{ 'vemo-claim-realm-data': people.ClaimedOrganization }>>('vemo-claim-realm-data', body);
  readonly orgUpdation = (body: { organization: object; profile: object }, organizationId: string, profileId: string) =>
    this.patch(baseurl, path`/organization/${organizationId}/${profileId}`, body);
  readonly verifyPAN = (check: people.PanCheckRequest) =>
    this.post<Data<Data<{ status: string; rejectionDetails?: unknown }>>>(workflowKycUrl, this.kycPath('karza/pan/validate-pan'), check);
  readonly fetchIecDetails = (code: string) => this.get<people.IecRecord>(baseurl, path`/iec-details/${code}`);
  readonly getCountryFields = (countryId: string) => this.get<people.OrgFormField[]>(baseurl, path`/country-fields/${countryId}`);
  readonly addExistingUser = (email: string) => this.post<people.FoundUser[]>(baseurl, '/user/find-by-email', { email });
  readonly addNewBusiness = (business: Data<orders.NewBusinessBody>) =>
    this.post<Data<orders.NewBusiness>>(omsBaseUrl, '/businesses', business);
  readonly updateLegalType = (choice: { legalTypeId: string }) => this.patch(social_network_base_url, '/legal-entity-type', choice);

  /** Loads the name of a business and stores it for the page that a link opens. Resolves after a failure, too. */
  async getOrgNameById(id: string): Promise<void> {
    const found = this.get<Partial<people.Organization>>(baseurl, path`/organization/${id}/name`);
    const business = await firstValueFrom(found).catch(() => undefined);
    storage.setText('ref_business_name', business?.organization_name);
  }

  // Configuration and consents

  /** For guests, the content depends on the trade and the country that they chose. */
  dynamicContent<T = { joyRideSteps: string[] }>(key: string) {
    const tradertype = storage.text('trader_type');
    const country = storage.record('guestConfiguration')?.country?._id;
    const headers = tradertype && country ? { tradertype, country } : undefined;
    return this.displayConfig<T>(key, {}, headers);
  }
  /** Reads any setting, not only the credit bureau's. */
  readonly crifPullConfig = <T = unknown>(key: string) => this.systemConfig<T | null>(key);
  readonly getOrderConsentApi = (key: string) => this.systemConfig<ConsentDocument>(key);
  readonly getAnnexureType = () => this.systemConfig<{ commerce: string; logistics: string }>('annexure-order-types');
  readonly getKYCConsent = (consentType: string) => this.get<Data<Consent>>(baseurl, path`/kyc-consents/${consentType}`);
  readonly getTermsStatus = () =>
    this.post<ConsentStatus>(baseurl, '/consents/status', { key: 'terms-and-conditions-version' }).pipe(failIfEmpty);

  // Lists of options

  /** Besides trader types, this serves the ranges of annual sales. */
  readonly getTraderType = (key: string) => this.masterList(key);
  /** Unlike the options of a field, this list may be empty. */
  readonly getRequiredDocumentsList = (key: string) =>
    this.get<Choice[] | null>(baseurl, path`/global/master-lists/${key}`).pipe(map(entriesOf));
  readonly getOrderType = () => this.masterList('order-type');
  readonly getModeOfShipment = () => this.masterList('mode-of-shipment');
  readonly getCountry = (filter: ListQuery) => this.get<Page<Country>>(baseurl, '/countries', filter);
  readonly getState = (filter: ListQuery, country_id?: string) => this.get<Page<State>>(baseurl, '/states', { ...filter, country_id });
  readonly getCity = (filter: ListQuery, country_id?: string, state_id?: string) =>
    this.get<Page<City>>(baseurl, '/cities', { ...filter, country_id, state_id });
  readonly getUnit = (filter: ListQuery & { type: 'drop-down' }) => this.get<Page<Unit>>(baseurl, '/units', filter);
  readonly getLanguageSpoken = (filter: ListQuery) => this.get<Page<Language>>(baseurl, '/languages', filter);
  readonly getCurrency = (filter: ListQuery) => this.get<Page<Currency>>(baseurl, '/currencies', filter);
  readonly getCurrencyList = () => this.get<Currency[]>(baseurl, '/currencies/all');
  readonly getReportList = (kind: network.ReportedKind, action: 'Report' | 'Block') =>
    this.get<network.ReportReason[]>(social_network_base_url, '/user-reports/reasons', { type: kind, action });

  // Currencies

  readonly getBaseCurrency = () => this.get<Currency>(baseurl, '/currencies/base');
  readonly getCurrencyConvert = () => this.get<Data<Currency[]>>(baseurl, '/currency-conversions');
  readonly getForexConvert = (amount: number | string, filter: { search: string }) =>
    this.get<{ counter_currency_list: Currency[]; pinned_currency: Currency[] }>(baseurl, path`/currency-conversions/${amount}`, filter);
  /** Pins a currency, or unpins it if it is pinned. */
  readonly forexCurrencyCreate = (currencyId: string) => this.post(baseurl, path`/currency-conversions/pins/${currencyId}`);

  // Business profiles, tiers, verification

  readonly getProfileDetail = (profileId: string) =>
    this.getRecord<Data<people.Profile>>(social_network_base_url, path`/sn-org-profile/${profileId}`);
  readonly getViewProfile = (part: Paging) =>
    this.get<network.ProfileViews>(social_network_base_url, '/profile-views', part).pipe(
      map(views => ({ ...views, filtered_data: (views.filtered_data ?? []).filter(view => view?._id?._id) })),
    );
  /** Loads the organisation with its contact data and its draft. Despite the name, it changes nothing. */
  readonly editOrganizationProfile = (organizationId: string) =>
    this.getRecord<Data<people.Organization>>(baseurl, path`/organization/${organizationId}/detail`);
  readonly editOrgProfile = (change: { profile?: object; organization?: object }, kind: 'silver-profile' | 'edit-profile') =>
    this.post(social_network_base_url, path`/sn-org-profile/change-requests/${kind}`, change).pipe(tap(() => (this.userData = undefined)));
  readonly createSaveAsDraft = (draft: { profile?: object; organization?: object }) =>
    this.post(social_network_base_url, '/sn-org-profile/drafts', draft);
  readonly updateProfileCover = (profileId: string, cover: { type: 'gallery'; media: object[] }) =>
    this.patch(social_network_base_url, path`/sn-org-profile/media/${profileId}`, cover);
  readonly getTasksDetails = (taskKey: string) => this.get<verification.UpgradeTaskRecord>(baseurl, path`/tasks/${taskKey}`);
  /** Applies for the next tier, not only for Silver. The services call the application a task. */
  readonly getBecomeSilverBusiness = (task: { type: 'User'; task_key: string; task_response_id?: string; userTypeActionId?: number }) =>
    this.post(baseurl, path`/tasks/${task.task_key}`, task);
  readonly getOrgVerifications = (type: string, organizationId: string) =>
    this.get<verification.OrgVerification>(social_network_base_url, path`/org-verifications/${type}/${organizationId}`);
  readonly createOrgVerification = (papers: { documents: verification.VerificationDocument[]; type: string }) =>
    this.post(social_network_base_url, '/org-verifications', papers);
  readonly updateVerification = (id: string, papers: { documents: verification.VerificationDocument[]; type: string }) =>
    this.patch(social_network_base_url, path`/org-verifications/${id}`, papers);
  readonly getKycDocStatus = () =>
    this.get<verification.KycDocumentStatus[]>(social_network_base_url, '/kyc-request/kyc-document-statuses');
  readonly getDocFieldStatus = () => this.get<verification.FieldStatus[]>(social_network_base_url, '/kyc-request/field-statuses');
  readonly getAvailableReportViews = (organizationId: string) =>
    this.get<network.ReportCredits>(social_network_base_url, path`/business-reports/views/${organizationId}`);
  readonly openReport = (organizationId: string) => this.post(social_network_base_url, path`/business-reports/views/${organizationId}`);
  readonly createUserReport = (report: network.ReportBody) => this.post(social_network_base_url, '/user-reports', report);

  // Network, search, sharing

  readonly getSearchList = (filter: network.SearchFilter) =>
    this.get<network.SearchResult>(
      social_network_base_url,
      '/global/search',
      withoutEmptyTexts(pick(filter, 'skip', 'limit', 'search', 'category', 'sub_category', 'city', 'state', 'business_type')),
    ).pipe(map(normalizeSearchResult));
  readonly getSearchSuggestion = (filter: { limit: number; search: string }) =>
    this.get<{ search_result: network.SearchSuggestion[] }>(social_network_base_url, '/global/search-suggestions', filter);
  readonly getRecentSearch = (part: Paging) =>
    this.get<Data<{ _id: string; search: string }[]>>(social_network_base_url, '/global/recent-searches', part);
  readonly getRelatedBusiness = (filter: network.BusinessDirectoryQuery) =>
    this.post<{ datas: network.BusinessDirectoryRow[] }>(social_network_base_url, '/sn-org-profile/feed', filter).pipe(
      failIfEmpty,
      map(({ datas }) => ({ datas: datas ?? [] })),
    );
  readonly connectionCreate = (organizationId: string) => this.post(social_network_base_url, path`/sn-connections/${organizationId}`);
  readonly editConnection = (connectionId: string, status: 'Connected') =>
    this.patch(social_network_base_url, path`/sn-connections/${connectionId}`, { status });
  readonly deleteConnection = (connectionId: string) => this.delete(social_network_base_url, path`/sn-connections/${connectionId}`);
  readonly getConnectionList = (type: 'Received' | 'Sent', { skip, limit }: Paging) =>
    this.get<Page<network.ConnectionRecord>>(social_network_base_url, '/sn-connections/requests', { type, skip, limit }).pipe(
      map(pageWithPartners),
    );
  readonly getMyConnectionList = (organizationId: string, part: Paging) =>
    this.get<Page<network.ConnectionRecord>>(social_network_base_url, path`/sn-connections/get-my-connection/${organizationId}`, part).pipe(
      map(pageWithPartners),
    );
  /** Records that the user views a business's contact data, which uses up an allowance. */
  readonly getContactList = (viewed: { to_org_id: string }) =>
    this.post<Partial<Data<people.Organization>>>(social_network_base_url, '/contact-views', viewed);
  readonly getDeepLinkUrl = (shared: { type: 'profile' | 'post' | 'product' | 'requirement'; id: string }) =>
    this.get<{ url: string }>(social_network_base_url, path`/deep-links/${shared.type}/${shared.id}`);

  // Reviews

  readonly getReviewAttributes = () => this.get<Data<network.ReviewFeature[]>>(social_network_base_url, '/sn-reviews/features');
  readonly getReviewList = (organizationId: string, part: Paging) =>
    this.get<network.ReviewPage>(social_network_base_url, path`/sn-reviews/organizations/${organizationId}`, part);
  readonly getReviewRating = (organizationId: string) =>
    this.get<network.ReviewRatingSummary>(social_network_base_url, path`/sn-reviews/ratings/${organizationId}`);
  /** The first record is the review itself, the others are its ratings of single features. */
  readonly getReviewDetail = (reviewId: string) =>
    this.get<Data<network.ReviewRecord[]>>(social_network_base_url, path`/sn-reviews/details/${reviewId}`);
  readonly createReview = (review: network.ReviewBody) => this.post(social_network_base_url, '/sn-reviews', review);
  readonly editReview = (reviewId: string, review: network.ReviewBody) =>
    this.patch(social_network_base_url, path`/sn-reviews/${reviewId}`, review);
  /** Makes the server recalculate a business's ratings after a review. */
  readonly ratingPatch = (organizationId: string) => this.patch(social_network_base_url, path`/sn-reviews/ratings/${organizationId}`);
  readonly createReplyReview = (reviewId: string, reply: { review_reply: string }) =>
    this.post(social_network_base_url, path`/sn-reviews/replies/${reviewId}`, reply);
  readonly editReplyReview = (replyId: string, reply: { review_reply: string }) =>
    this.patch(social_network_base_url, path`/sn-reviews/replies/${replyId}`, reply);

  // Files

  readonly fileUpload = (form: FormData) => this.post<StoredFile>(damBaseUrl, '/files', form);
  readonly multipleFileUpload = (form: FormData) => this.post<StoredFile[]>(damBaseUrl, '/files/multiple', form);
  readonly kycFileUpload = (form: FormData) => this.post<StoredFile>(damBaseUrl, '/files/kyc', form);
  readonly getPresignedUrl = (file: { mediaId: string; mediaName: string }) =>
    this.post<Data<{ preSignedURL: string }>>(damBaseUrl, '/files/presigned-urls', file);
  readonly uploadKYCAadharDocument = (form: FormData) =>
    this.post<{ documentData: verification.VerificationDocument }>(social_network_base_url, '/kyc-request/aadhaar-documents', form);
  readonly uploadKYCPanDocument = (form: FormData) =>
    this.post<{ documentData: verification.VerificationDocument }>(social_network_base_url, '/kyc-request/pan-documents', form);

  // Credit bureau and business verification

  readonly getCbReportDetail = (request: verification.CreditReportRequest) =>
    this.post<Data<verification.CreditReport>>(workflowKycUrl, this.kycPath('crif/credit-reports'), request);
  readonly getCbReportQuestionary = (
    answer: WorkflowRunRequest<{ orderId: string; reportId: string; answer: string; cbrAgency: 'crif' }>,
  ) => this.post<Data<verification.CreditReport>>(workflowKycUrl, this.kycPath('crif/credit-report-answers'), answer);
  readonly updateCreditReportDetail = (request: verification.CreditReportRequest) =>
    this.patch(workflowKycUrl, this.kycPath('crif/credit-reports'), request);
  readonly crifScoreStoreProfile = (profileId: string, score: { crif_status: string | null }) =>
    this.patch(social_network_base_url, path`/sn-org-profile/crif-status/${profileId}`, score);
  readonly getKybStatus = (business: { reference: number }) =>
    this.post<verification.KybStatus[]>(workflowKycUrl, this.kycPath('kyb/statuses'), business);
  readonly updateBankStatementSkip = (step: { bank_statement_action: 'Submitted' | 'Skipped' }) =>
    this.patch(social_network_base_url, '/kyc-request/bank-statement-action', step);

  // Home

  readonly gethomeActivity = (filter: { country_id?: string }) =>
    this.get<network.HomeActivity>(social_network_base_url, '/global/home-activity', filter);
  readonly getKamDetail = (organizationId: string) => this.get<AccountManager[]>(baseurl, path`/account-managers/${organizationId}`);
  /** Asks the account manager for a call back, through a chat message. */
  readonly createBotMessage = (chat: { roomId: string; systemUserId: string }) =>
    this.run(
      'vemo-td-create-bot-message',
      {
        input: {
          webLandingUrl: '/home',
          landingUrl: '/home',
          templateKey: 'td-request-call',
          organization_name: '',
          room_id: chat.roomId,
          systemUserIds: [chat.systemUserId],
        },
      },
      { headers: { ...this.credential, 'x-tq-system-user-id': this.user_id } },
    );
  readonly acknowledgementAccept = (due: orders.Acknowledgement) => this.post(omsBaseUrl, '/order/due-amount-acknowledgements', due);
  readonly getPaymentReceivedData = (orderId: (number | string)[]) =>
    this.get<Data<orders.PaymentReceivedRecord[]>>(omsBaseUrl, '/payment-received', { orderId });

  // Orders and delivery notes

  readonly otpTrigger = (request: orders.OmsOtpRequest) => this.sendOrderCode(request);
  readonly orderOtpTrigger = (request: orders.OmsOtpRequest) => this.sendOrderCode(request);
  readonly bulkApproval = (approval: orders.BulkApprovalRequest) => this.post<object>(omsBaseUrl, '/order/bulk-approvals', approval);
  readonly omsOrderDocStatusList = (filter: Paging & { type: 'Order' }) =>
    this.get<DocumentState[]>(omsBaseUrl, '/order/document-statuses', filter);
  readonly documentStatusUpdate = (documentId: number | string, status: 'Accepted') =>
    this.patch(omsBaseUrl, path`/shipment/documents/${documentId}`, { status });
  readonly getDeliveryNoteList = (filter: Paging & { deliveryStatus: 'Pending'; customerOrganizationId?: string }) =>
    this.getOnce<Page<orders.DeliveryNoteRecord>>(omsBaseUrl, '/delivery-notes', filter).pipe(
      map(({ data, ...page }) => ({ ...page, data: entriesOf(data).map(normalizeDeliveryNote) })),
    );
  readonly getDeliveryNoteDetail = (id: number | string) =>
    this.getRecord<Data<orders.DeliveryNoteRecord>>(omsBaseUrl, path`/delivery-notes/${id}`).pipe(
      map(({ data }) => ({ data: normalizeDeliveryNote(data) })),
    );
  /** Confirms a delivery with its one-time code. */
  readonly createDeliveryNote = (confirmation: orders.DeliveryConfirmation) => this.post(omsBaseUrl, '/delivery-notes', confirmation);

  // Credit

  readonly getFinancialMetaDataRes = () => this.financialProducts<credit.FinancialProducts>(loanBaseUrl).pipe(tap(approveLineInUse));
  readonly contractTransactionHistory = (body: WorkflowRunRequest<{ pageNo: number; pageSize: number }>) =>
    this.run<Data<credit.ContractHistory>>('contract-transaction-history', body).pipe(failIfEmpty);
  fetchPgDetail() {
    const user = primaryUser('registry_user_id');
    const input = { userId: user, status: [100, 110, 120, 200], providerName: 'vemo' };
    return this.run<unknown>('fetch-pg-details', { input }, { user, headers: { ...this.credential, 'x-tq-system-user-id': user } });
  }
  // Only the signed-in buyer can give this consent, not the business's primary user.
  readonly loanConsentDetail = (body: WorkflowRunRequest<{ contractId: string }>) =>
    this.run<Data<credit.LoanConsentRecord>>('get-loan-and-contract-details-by-contractId-v2', body);
  readonly loanConsentAcceptOrReject = (body: WorkflowRunRequest<credit.LoanConsentActionRequest>) =>
    this.run<Data<{ op1?: { contractId: string } }>>('zoltra-one-contract-accept', body);
  readonly loanConsentKfsData = (body: WorkflowRunRequest<{ contractId: string; loanId: number }>) =>
    this.run<Data<credit.LoanConsentKfsRecord>>('calculate-save-kfs-data', body);
  readonly loanConsentOtpNotification = (body: WorkflowRunRequest<credit.ConsentCodeRequest>) =>
    this.run('contract-accept-kfs-otp-notification', body);

  // Finance requests

  readonly getProductList = (filter: ListQuery) => this.get<Data<FinanceItem[]>>(social_network_base_url, '/sn-items/products', filter);
  readonly getFinanceRequestList = (filter: Paging & { buyerOrgId?: string; status?: string }) =>
    this.get<Data<credit.FinanceRequest[]>>(social_network_base_url, '/finance-requests', filter);
  readonly getFinanceRequestDetail = (id: string) =>
    this.getRecord<Data<credit.FinanceRequest>>(social_network_base_url, path`/finance-requests/${id}`);
  readonly getFinanceRequestAudit = (id: string) =>
    this.get<Data<credit.AuditEntry[]>>(social_network_base_url, path`/finance-requests/audits/${id}`);
  readonly createFinanceRequest = (request: credit.FinanceRequestRecord) =>
    this.post<{ message: string }>(social_network_base_url, '/finance-requests', request);
  readonly editFinanceRequest = (id: string, request: credit.FinanceRequestRecord) =>
    this.patch<{ message: string }>(social_network_base_url, path`/finance-requests/${id}`, request);

  private kycPath(service: string): string {
    return path`/realm/${this.realm_identifier}/user/${this.user_id}/` + service;
  }
}
