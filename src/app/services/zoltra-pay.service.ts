import { Injectable } from '@angular/core';
import { map } from 'rxjs';
import { environment } from '@env';
import { path, pick } from '@app/core/address';
import { appNameHeader, BackEnd, bases, failIfEmpty } from '@app/core/back-end';
import { entriesOf } from '@app/core/entries';
import type { Data, WorkflowRunRequest } from '@app/records/app';
import type { Paging } from '@app/records/lists';
import type { FieldSource } from '@app/records/services';
import type * as wallet from '@app/records/wallet';

const { baseurl, omsBaseUrl, workflowKycUrl, payment_url, payment_base_url, payment_van_base_url } = bases;

type PhoneConfirmation = {
  extension: string;
  otp_channel: 'Phone';
  action_type: 'login';
  delivered_to: string;
  input_otp: string;
  country: string;
};
type AccountCheck = { bankAccount: string; ifsc: string; name: string };
type CollectRequest = { upi: string; amount: number | string; remarks: string; providerId: 1; vendorName: string };
type CollectQuery = { fromUser?: string; toUser?: string; amount?: number; timeStamp: string | null };

/** The organisation's wallet: its account and balance, its debts, and the money going in and out. */
@Injectable({ providedIn: 'root' })
export class ZoltraPayService extends BackEnd {
  // Opening the wallet

  readonly userPhoneNoStatus = () => this.get<wallet.WalletPhone>(baseurl, '/organization/transaction-phone');
  readonly updateUserPhoneNo = (body: WorkflowRunRequest<PhoneConfirmation>, realm: string, user: string) =>
    this.runForWallet('verify-transaction-phone', body, { realm, user });
  readonly getVanConsentStatusV1 = (consent: { key: 'van-creation-version' }) =>
    this.post<{ isApproved?: boolean }>(baseurl, '/consents/status', consent);
  readonly createVanAccount = (account: WorkflowRunRequest & { userName: string }) =>
    this.post(payment_van_base_url, this.ownPath('accounts'), account);
  readonly getKycVerificationStatus = (kind: { userTypeId: 8 }) =>
    this.post<Data<wallet.WalletKyc[]>>(workflowKycUrl, path`/realm/${this.realm_identifier}/user/${this.user_id}/kyc/statuses`, kind);
  readonly configurePayment = (feature: string) => this.featurePermission(feature);

  // Balance and accounts

  readonly getVANAccBalance = () => this.get<Data<wallet.WalletBalance>>(payment_van_base_url, this.ownPath('balances'));
  readonly selfBankAccountList = () => this.get<Data<wallet.SelfBankAccountLists>>(payment_van_base_url, this.ownPath('self-accounts'));
  readonly fetchAccountDetails = () =>
    this.get<Data<{ _SELF: wallet.VirtualAccount[] }> | null>(payment_van_base_url, this.ownPath('accounts')).pipe(
      map(answer => entriesOf(answer?.data?._SELF)),
    );

  // Adding money by UPI

  readonly verifyUpiDetails = (address: { vpa: string }) =>
    this.post<Data<{ status: string; name_as_per_bank?: string }>>(payment_base_url, this.ownPath('upi-addresses/checks'), address);
  readonly requestUpiPayment = (body: WorkflowRunRequest<CollectRequest>) =>
    this.runForWallet<{ success: boolean }>('upi-collect-request', body);
  /** The list is empty until the user has responded in the UPI app. */
  readonly fetchPaymentStatus = (body: WorkflowRunRequest<CollectQuery>) =>
    this.runForWallet<Data<wallet.CashTransaction[]>>('upi-collect-status', body);

  // Bank accounts

  readonly verifyBankDetail = (account: AccountCheck) => this.post(payment_base_url, this.ownPath('bank-accounts/checks'), account);
  readonly addBankDetail = (account: wallet.BankAccountBody) => this.post(payment_base_url, this.ownPath('bank-accounts'), account);
  readonly deleteBankAccount = (body: WorkflowRunRequest<{ id: number }>) =>
    this.runForWallet<Data<{ response: string }>>('delete-bank-account', body);
  /** The bank accounts of a seller, given by `userId`. */
  readonly bankAccountHsitory = (owner: { userId: string; accountType: 'CURRENT'; ownershipType: 'SELF' }) =>
    this.post<Data<wallet.BankAccount[]>>(payment_base_url, this.ownPath('bank-accounts/history'), owner);

  // Bank accounts whose form fields the server defines

  readonly getfieldConfiguration = (key: 'bank-account-add') => this.formFields(key);
  readonly getBankAccounts = (owner: { orgId?: string; userId?: string }) =>
    this.get<wallet.ConfiguredAccount[]>(baseurl, '/bank-accounts', owner);
  readonly getBankDetail = (id: string) =>
    this.get<wallet.ConfiguredAccount>(baseurl, path`/bank-accounts/${id}`).pipe(
      map(account => ({
        ...account,
        additionalInfo: { ...account?.additionalInfo, lineItems: entriesOf(account?.additionalInfo?.lineItems) },
        documents: entriesOf(account?.documents).filter(({ mediaId }) => !!mediaId),
      })),
    );
  readonly dynamicAddBank = (account: wallet.ConfiguredAccountBody) => this.post(baseurl, '/bank-accounts', account);
  readonly updateBankAccount = (account: wallet.ConfiguredAccountBody & { id: string }) => this.patch(baseurl, '/bank-accounts', account);
  /** The options of a field. The server names an `environment` setting and an endpoint; both are checked before the request. */
  getFieldOptions<T>({ type, baseurl, endpoint }: FieldSource) {
    const base: unknown = Object.entries(environment).find(([name]) => name === baseurl)?.[1];
    if (typeof base !== 'string' || !/^https?:\/\//.test(base) || !/^\/\w/.test(endpoint)) throw new Error(`No address in "${baseurl}"`);
    return type === 'POST' ? this.post<T>(base, endpoint) : this.get<T>(base, endpoint);
  }

  // Payment requests from others to the organisation

  readonly singlePaymentList = (part: Paging) =>
    this.post<wallet.PaymentRequests>(omsBaseUrl, '/payment-requests/list', part).pipe(failIfEmpty);
  readonly getPaymentDetail = (requests: { Ids: number[]; orgId?: string }) =>
    this.post<Data<wallet.CashTransaction[]>>(omsBaseUrl, '/payment-requests/details', requests);
  readonly singlePaymentDeclineRequest = (refusal: { id: number; status: 'Declined'; status_key: 'declined'; status_code: 25 }) =>
    this.patch<{ message: string }>(omsBaseUrl, '/payment-requests', refusal);
  readonly offlineRecordPayment = (body: WorkflowRunRequest<wallet.OfflinePayment>) => this.runForWallet('record-offline-payment', body);

  // Money out of the wallet, confirmed by a one-time code

  readonly getWithdrawAmount = (body: WorkflowRunRequest<wallet.Withdrawal>) =>
    this.runForWallet<Data<{ _SELF: { id: number } }>>('wallet-withdrawal', body);
  readonly bulkPayTransferMoney = (body: WorkflowRunRequest<{ payeeUserId: string; paymentIds: number[]; otp: string }>) =>
    this.runForWallet('bulk-transfer', body);

  // Transactions

  readonly getTransactionHistory = (filter: wallet.TransactionHistoryQuery) =>
    this.cashTransactions(
      pick(
        filter,
        'fromDate',
        'toDate',
        'ignoreOwnerTypesIn',
        'pageNo',
        'pageSize',
        'includePartyDetails',
        'latestFirst',
        'sendExtraDetails',
      ),
    );
  readonly getPendingPaymentList = (filter: wallet.PendingPaymentQuery) =>
    this.cashTransactions(pick(filter, 'fromDate', 'toDate', 'pageSize', 'pageNo', 'latestFirst', 'statusIn'));

  private ownPath(rest: string): string {
    return path`/${this.realm_identifier}/${this.user_id}/` + rest;
  }
  private runForWallet<T>(service: string, body: object, as?: { realm: string; user: string }) {
    return this.run<T>(service, body, { ...as, headers: appNameHeader, base: payment_url });
  }
}
