import { storage } from '@app/core/storage';
import type { CashTransaction } from '@app/records/wallet';

/** The data that a payment outside the wallet takes over from its payment request. */
export type OfflinePaymentPrefill = ReturnType<typeof prefillOf>;

export function prefillOf({ id, amount, currencyCode, orderId, createdOrgName, counterUserCreds: payee }: CashTransaction) {
  const own = Number(storage.text('systemUserId'));
  return {
    amount,
    currencyCode,
    beneficiary: createdOrgName,
    consentFlow: false,
    createdBy: own,
    fromUserId: own,
    userId: own,
    orderId,
    paymentId: id,
    transactionRefId: id,
    statusChangeComments: 'Record cash',
    toUserId: payee?.systemUserId ? parseInt(payee.systemUserId) : undefined,
    transactionDate: null,
    transactionRefType: 'Record_Cash',
    transactionType: 'DEBIT',
    vendorName: payee?.organizationName,
    fromPaymentAccountId: 1,
    toPaymentAccountId: 1,
    realmId: payee?.realm_id,
    additionalDetails: [
      { key: 'requestor_notes', value: '' },
      { key: 'requestor_payment_mode', value: 'Cash' },
    ],
  };
}
