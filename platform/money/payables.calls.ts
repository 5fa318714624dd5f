// What a business owes for its orders, and what it has paid.

import { storedDay, lenderDay } from '@app/core/days';
import type { MadePayment } from '@app/records/orders';
import { organizations } from '../businesses/organizations';
import { profileOf } from '../businesses/profiles';
import { businessOf } from '../callers';
import { isPast } from '../credit/lender';
import { type Area, type Call, allValues, firstValue, pageOf } from '../endpoint';
import { documentId, isLogistics, ownOrder } from '../orders/orders';
import { documentsOf } from '../orders/orders.view';
import { refuse, world } from '../world';
import { unusedOf } from './debts';
import { instalmentsOf } from './instalments';
import { payableAmountOf, partyOf } from './ledger';
import { payeeOf } from './payees';
import { hasArrived, type PaymentRow, payments, paymentsOf, totalOf } from './payments';

const DAY = 864e5;
/** Sorts after every date. */
const LAST = '9';

/** The unpaid instalments of a business's invoices, the earliest first, without those for transport. */
function dues({ caller }: Call) {
  const own = businessOf(caller);
  return documentsOf(own)
    .filter(d => d.documentType === 'Bill' && d.documentStatus === 'Confirmed' && !isLogistics(d.order))
    .flatMap(({ order, docNumber }) => instalmentsOf(order).map(part => ({ order, docNumber, ...part })))
    .filter(({ open, sent }) => open + sent > 0)
    .sort((a, b) => (a.paymentDueDate ?? LAST).localeCompare(b.paymentDueDate ?? LAST));
}

/** Whether this is a payment, and not a request, a withdrawal or a repayment. An open checkout counts until the app reports its end. */
const isPurchase = ({ kind, status }: PaymentRow) =>
  !['repayment', 'withdrawal'].includes(kind) && !['Requested', 'Declined'].includes(status);
const viewPaid = (payment: PaymentRow): MadePayment => ({
  id: Number(payment._id),
  orderId: payment.order ? Number(payment.order) : undefined,
  paymentData: payment.order ? [{ orderId: Number(payment.order) }] : [],
  amount: payment.amount,
  currencyCode: payment.currencyCode,
  paymentStatus: payment.status,
  paymentModeName: payment.paymentModeName,
  paymentDate: payment.paymentDate,
  paidToOrgName: partyOf(payment, 'receiver'),
  createdOrgId: payment.recordedBy,
});

const area: Area = {
  'GET OMS/payment-mile-stone/unpaid': call => {
    const { query } = call;
    const currency = firstValue(query['currencyCode']);
    const wanted = dues(call).filter(({ order }) => !currency || order.currencyCode === currency);
    const rows = wanted.map(({ order, docNumber, open, sent, amount, paymentDueDate }) => {
      const { id, name, branch, unit } = payeeOf(order.seller);
      return {
        odrId: Number(order._id),
        purchaseOrderId: documentId(order, 'buyer'),
        odrCurrencyCode: order.currencyCode,
        odrDocNumber: docNumber,
        odrVendorOrganizationName: name,
        odrVendorOrganizationId: id,
        odrPaymentDueAmount: payableAmountOf(order),
        paymentDueAmount: open,
        sentAmount: sent,
        amount,
        paymentDueDate,
        odrBranch: branch.name,
        odrBranchId: branch.id,
        odrBusinessUnit: unit.name,
        odrBusinessUnitId: unit.id,
        isDisputed: !!order.dispute,
      };
    });
    return pageOf(rows, query);
  },
  'GET OMS/payment-mile-stone': call => ({
    data: instalmentsOf(ownOrder(call, firstValue(call.query['orderId']))).map(({ amount, paidAmount, paymentDueDate }) => ({
      amount,
      paidAmount,
      paymentDueDate,
    })),
  }),
  'GET OMS/order/organization/:id/kpi': call => {
    const { caller } = call;
    const own = businessOf(caller);
    if (call.params['id'] !== own) refuse('You do not belong to this business');
    const all = dues(call);
    const isSoon = ({ paymentDueDate: day }: (typeof all)[number]) => !!day && storedDay(day) < lenderDay(world.now() + 7 * DAY);
    const currencies = new Set(['INR', ...all.map(({ order }) => order.currencyCode)]);
    return {
      credit: [...currencies].map(currencyCode => {
        const rows = all.filter(({ order }) => order.currencyCode === currencyCode);
        const sum = (some: typeof all) => totalOf(some.map(({ open: amount }) => ({ amount, currencyCode })));
        const overdue = rows.filter(due => isPast(due.paymentDueDate));
        return {
          currencyCode,
          totalPayable: sum(rows),
          overdue: sum(overdue),
          dueThisWeek: sum(rows.filter(due => isSoon(due) && !overdue.includes(due))),
          unused: unusedOf(own, currencyCode),
        };
      }),
    };
  },
  'GET OMS/accounts': ({ query }) => {
    const unit = firstValue(query['businessUnitId']);
    const seller = unit ? organizations.find(o => profileOf(o._id)._id === unit) : undefined;
    return { data: [payeeOf(seller?._id).account] };
  },

  'GET OMS/payment-received': call => {
    const { caller, query } = call;
    const ids = allValues(query['orderId']);
    if (ids.length)
      return pageOf(
        ids
          .flatMap(id => paymentsOf(ownOrder(call, id)))
          .filter(hasArrived)
          .map(p => viewPaid(p)),
        { limit: -1 },
      );
    const wanted = allValues(query['paymentStatus']);
    const own = payments
      .filter(p => p.payer === businessOf(caller) && isPurchase(p) && (!wanted.length || wanted.includes(p.status)))
      .sort((a, b) => b.paymentDate.localeCompare(a.paymentDate));
    return pageOf(
      own.map(p => viewPaid(p)),
      query,
    );
  },
};
export default area;
