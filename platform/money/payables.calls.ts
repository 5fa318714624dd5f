// What a business owes for its orders, and what it has paid.

import { storedDay, lenderDay } from '@app/core/days';
import type { MadePayment } from '@app/records/orders';
import { nameOf, organizations } from '../businesses/organizations';
import { profileOf } from '../businesses/profiles';
import { businessOf } from '../callers';
import { payoutAccount } from '../credit/drawdowns';
import { isPast } from '../credit/lender';
import { type Area, type Call, allValues, firstValue, pageOf } from '../endpoint';
import { categories } from '../lists/categories';
import { cities } from '../lists/places';
import { documentId, isLogistics, ownOrder } from '../orders/orders';
import { documentsOf } from '../orders/orders.view';
import { refuse, world } from '../world';
import { unusedOf } from './debts';
import { instalmentsOf } from './instalments';
import { payableAmountOf, partyOf } from './ledger';
import { hasArrived, isOpenCheckout, type PaymentRow, payments, paymentsOf, totalOf } from './payments';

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

/** Where a business receives money: its bank account, or its city and first category if it has none. */
function payeeAccountOf(organization: string) {
  const { organization_city } = organizations.need(organization);
  const profile = profileOf(organization);
  const account = payoutAccount(organization);
  const unit = categories.get(profile.business_categories[0])?.category_name ?? 'Trade';
  return {
    id: Number(profile._id.slice(-6)),
    branchId: { _id: organization, branch_name: account?.bankName ?? cities.get(organization_city)?.city_name ?? 'Main office' },
    businessUnitId: { _id: profile._id, name: account ? `•••• ${account.accountNumber.slice(-4)}` : unit },
  };
}
/** Advances go to the operator. */
const OPERATOR = {
  id: 1,
  branchId: { _id: '6666d3ab2f07787dced9149e', branch_name: 'VEMO-Karnataka' },
  businessUnitId: { _id: '6666e5922f07787dced914ae', name: 'Vemohub (VEMO)' },
};

/** Whether this is a payment, and not a request, a withdrawal, a repayment or an open checkout. */
const isPurchase = (p: PaymentRow) =>
  !['repayment', 'withdrawal'].includes(p.kind) && !['Requested', 'Declined'].includes(p.status) && !isOpenCheckout(p);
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
      const { branchId, businessUnitId } = payeeAccountOf(order.seller);
      return {
        odrId: Number(order._id),
        purchaseOrderId: documentId(order, 'buyer'),
        odrCurrencyCode: order.currencyCode,
        odrDocNumber: docNumber,
        odrVendorOrganizationName: nameOf(order.seller),
        odrVendorOrganizationId: order.seller,
        odrPaymentDueAmount: payableAmountOf(order),
        paymentDueAmount: open,
        sentAmount: sent,
        amount,
        paymentDueDate,
        odrBranch: branchId.branch_name,
        odrBranchId: branchId._id,
        odrBusinessUnit: businessUnitId.name,
        odrBusinessUnitId: businessUnitId._id,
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
    const owner = unit && organizations.find(o => profileOf(o._id)._id === unit);
    return { data: [owner ? payeeAccountOf(owner._id) : OPERATOR] };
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
