import { environment } from '@env';
import { numberOf } from '@app/core/numbers';
import { storage } from '@app/core/storage';
import type { GatewayPaymentBody, PaymentDueRecord, ReceivingAccountRecord } from '@app/records/orders';

/** The service's id of the payment mode "Payment Gateway". */
const GATEWAY_MODE_ID = '667c06defdeb1b31c4011b5e';
/** The operator's branch and unit, which are sent for accounts without their own. */
const OPERATOR = {
  branchId: '6666d3ab2f07787dced9149e',
  branch: 'VEMO-Karnataka',
  unitId: '6666e5922f07787dced914ae',
  unit: 'Vemohub (VEMO)',
};

export interface Invoice {
  /** The numeric id of the order. */
  id: number;
  docNumber: string;
  paidTo?: string;
  paidToId?: string;
  /** The seller's branch and business unit that receive the payment. */
  receiver: Omit<ReceivingAccountRecord, 'id'>;
  /** The amount to pay next, and the amount due for the whole order; undefined if unknown. */
  nextAmount?: number;
  due?: number;
  /** The amount of this part that is being confirmed. */
  unconfirmedAmount?: number;
  isDisputed?: boolean;
}

/** The payee: the seller if the invoice names one, else the operator. */
export const payeeOf = (invoice?: Invoice) => ({
  paidToOrgId: invoice?.paidToId ?? environment.default_payee_organization_id,
  paidToOrgName: invoice?.paidTo ?? environment.default_payee_organization_name,
});

/** Converts a due to an invoice. Only a due with neither the seller's name nor id is paid to the operator, so the two are never mixed. */
export function invoiceOf(due: PaymentDueRecord): Invoice {
  const { odrDocNumber: docNumber, odrVendorOrganizationName: paidTo, odrVendorOrganizationId: paidToId } = due;
  const nextAmount = numberOf(due.paymentDueAmount);
  const all = numberOf(due.odrPaymentDueAmount) ?? nextAmount;
  const named = paidTo || paidToId ? { paidTo: paidTo ?? '', paidToId: paidToId ?? '' } : {};
  return {
    id: Number(due.odrId),
    docNumber,
    ...named,
    receiver: {
      ...(due.odrBranchId && { branchId: { _id: due.odrBranchId, branch_name: due.odrBranch } }),
      ...(due.odrBusinessUnitId && { businessUnitId: { _id: due.odrBusinessUnitId, name: due.odrBusinessUnit } }),
    },
    nextAmount,
    due: all,
    unconfirmedAmount: due.sentAmount,
    isDisputed: due.isDisputed,
  };
}

/** The request that starts a payment through the gateway: of an invoice, or of an advance without one. */
export function paymentBody(amount: number, account: ReceivingAccountRecord, invoice?: Invoice): GatewayPaymentBody {
  const { _id = '', organization_name = '' } = storage.record('organization') ?? {};
  return {
    accountId: account.id,
    orderAmount: amount,
    amount,
    netAmount: amount,
    otherCharges: 0,
    paymentDate: new Date().toISOString(),
    paymentModeName: 'Payment Gateway',
    paymentStatus: 'Initiated',
    paymentSubType: invoice ? 'Invoice Payments' : 'Buyer Advance',
    paymentType: invoice ? 'Order Payments' : 'Advance Payments',
    media: [],
    paymentId: '',
    paymentModeId: GATEWAY_MODE_ID,
    organization_id: _id,
    organization_name,
    transactionRef: '',
    currencyCode: 'INR',
    referenceNumber: '',
    refereceId: '',
    createdOrgId: _id,
    createdOrgName: organization_name,
    ...(invoice && { orderId: invoice.id }),
    userName: organization_name,
    invoices: invoice ? [{ invoiceId: invoice.id, amount, currency: 'INR' }] : [],
    branchId: account.branchId?._id || OPERATOR.branchId,
    branch: account.branchId?.branch_name || OPERATOR.branch,
    ...payeeOf(invoice),
    bankCharges: 0,
  };
}

/** The headers that name the business unit which receives the payment. */
export function unitHeaders({ businessUnitId: unit }: ReceivingAccountRecord): Record<string, string> {
  const name = unit?.name || OPERATOR.unit;
  // Browsers refuse headers with non-Latin characters, so such a name is encoded.
  const isPlain = /^[\x20-\x7e]*$/.test(name);
  return { 'X-Business-Unit': isPlain ? name : encodeURIComponent(name), 'X-Business-Unit-Id': unit?._id || OPERATOR.unitId };
}
