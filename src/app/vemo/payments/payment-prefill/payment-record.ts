import { environment } from '@env';
import { numberOf } from '@app/core/numbers';
import { storage } from '@app/core/storage';
import type { GatewayPaymentBody, PaymentDueRecord, ReceivingAccountRecord } from '@app/records/orders';

/** The service's own id of the way "Payment Gateway". */
const GATEWAY = '667c06defdeb1b31c4011b5e';
/** Where the operator takes what belongs to no invoice. */
const OPERATOR = {
  branchId: '6666d3ab2f07787dced9149e',
  branch: 'VEMO-Karnataka',
  unitId: '6666e5922f07787dced914ae',
  unit: 'Vemohub (VEMO)',
};

export interface Invoice {
  /** The order's number. */
  id: number;
  docNumber: string;
  paidTo?: string;
  paidToId?: string;
  /** What is to be paid next, and of the whole order, as far as it is known. */
  part?: number;
  due?: number;
  /** What of the part is under way. */
  sent?: number;
  isDisputed?: boolean;
}

/** Who gets it: with an invoice its seller, whom the platform compares, else the operator. */
export const payeeOf = (invoice?: Invoice) => ({
  paidToOrgId: invoice?.paidToId ?? environment.default_payee_organization_id,
  paidToOrgName: invoice?.paidTo ?? environment.default_payee_organization_name,
});

/** What of a due is paid. One that names nobody goes to the operator, by both name and number. */
export function invoiceOf(due: PaymentDueRecord): Invoice {
  const { odrDocNumber: docNumber, odrVendorOrganizationName: paidTo, odrVendorOrganizationId: paidToId } = due;
  const part = numberOf(due.paymentDueAmount);
  const all = numberOf(due.odrPaymentDueAmount) ?? part;
  const named = paidTo || paidToId ? { paidTo: paidTo ?? '', paidToId: paidToId ?? '' } : {};
  return { id: Number(due.odrId), docNumber, ...named, part, due: all, sent: due.sentAmount, isDisputed: due.isDisputed };
}

export function paymentRecord(amount: number, account: ReceivingAccountRecord, invoice?: Invoice): GatewayPaymentBody {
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
    paymentModeId: GATEWAY,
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

/** No browser sends a header with letters beyond Latin. */
export function unitHeaders({ businessUnitId: unit }: ReceivingAccountRecord): Record<string, string> {
  const name = unit?.name || OPERATOR.unit;
  const isPlain = /^[\x20-\x7e]*$/.test(name);
  return { 'X-Business-Unit': isPlain ? name : encodeURIComponent(name), 'X-Business-Unit-Id': unit?._id || OPERATOR.unitId };
}
