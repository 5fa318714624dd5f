import { type Area, type Call, holds, many, page, run } from '../area';
import { businessOf } from '../callers';
import { bankAccounts } from '../seeds/bank-accounts';
import { creditLineOf, viewMoney } from '../seeds/credit-lines';
import { viewDrawings, viewLines, viewSellerLoans } from '../seeds/drawings';
import { documentsOf, type OrderRow, orders, paymentStatusOf } from '../seeds/orders';
import { organizations } from '../seeds/organizations';
import { walletOf } from '../seeds/wallets';
import { Refusal, refuse } from '../world';

const moneyOf = ({ world, caller }: Call) => viewMoney(world, businessOf(caller));

/** The order of that number, if it is one of the caller's. */
export function ownOrder({ world, caller }: Call, id: unknown): OrderRow {
  const order = orders(world).get(id);
  const own = order && [order.buyer, order.seller].includes(businessOf(caller));
  if (!own) throw new Refusal(404, 'This order does not exist');
  return order;
}

/** An order's document as the lists of trade documents show it. */
function viewDocument({ world, caller }: Call, { order, ...document }: ReturnType<typeof documentsOf>[number]) {
  const buyer = organizations(world).need(order.buyer);
  const seller = organizations(world).need(order.seller);
  return {
    ...document,
    orderId: Number(order._id),
    parentOrderId: order.parentOrderId ?? null,
    orderSubType: order.orderSubType ?? null,
    orderCategory: order.orderCategory,
    purchaseOrderId: Number(order._id) * 10 + 1,
    saleOrderId: Number(order._id) * 10 + 2,
    consentId: `CN-${order._id}`,
    customerDetails: { customerEmail: buyer.organization_email.email, customerOrganizationId: buyer._id },
    customerOrganizationName: buyer.organization_name,
    vendorOrganizationName: seller.organization_name,
    products: [{ itemName: order.goods, quantity: order.quantity, unitCode: order.unit }],
    currencyCode: order.currencyCode,
    grandTotal: order.grandTotal,
    paymentStatusName: paymentStatusOf(order),
    dueAmountAcknowledgementStatus: order.acknowledged ? 'Acknowledged' : buyer._id === businessOf(caller) ? 'Pending' : 'Requested',
    businessUnit: 'Main office',
    businessUnitId: buyer._id,
    orderDate: order.createdAt,
  };
}

const money: Area = {
  'GET LMS/lending-limit/financial-meta-data': moneyOf,
  'GET LOAN/lending-limit/financial-meta-data': moneyOf,

  'GET ACC/organization/transaction-phone': ({ world, caller }) => {
    const { organization_name, organization_transaction_phone_number, organization_phone_number } = organizations(world).need(
      businessOf(caller),
    );
    return {
      organization: {
        organization_name,
        organization_transaction_phone_number: organization_transaction_phone_number ?? {
          ...organization_phone_number,
          verification: false,
        },
      },
    };
  },
  'GET VAN/:realm/:user/balances': ({ world, caller }) => {
    const wallet = walletOf(world, businessOf(caller)) ?? refuse('You have no wallet yet');
    const { accountId, accountNumber, accountHolderName, total, held } = wallet;
    return {
      data: {
        account_balance_response: {
          data: { amount: total - held, balances: { totalAmount: total }, account: { accountNumber, accountHolderName }, accountId },
        },
      },
    };
  },
  'GET ACC/bank-accounts': ({ world, caller }) => bankAccounts(world).filter(a => a.organization === caller.organizationId),

  [run('contract-transaction-history')]: ({ world, caller }) => ({
    data: { ...viewDrawings(world, businessOf(caller)), transactions: [], etms: [] },
  }),
  [run('get-multi-loc-loan-details-v2')]: ({ world, caller }) => ({ data: viewLines(world, businessOf(caller)) }),
  [run('fetch-documents-to-recollect')]: ({ world, caller }) => {
    const line = creditLineOf(world, businessOf(caller));
    const missing = line?.agreement?.status !== 'COMPLETED';
    return {
      data: {
        recollectionDocs: line?.paysSellers
          ? [{ lenderId: line.lender, isDocUploadNeeded: missing, isAnyDocMandatory: missing, limitAcceptancePending: false }]
          : [],
      },
    };
  },

  'GET OMS/order/get-order-list': call => {
    const { world, caller, query } = call;
    const fits = (key: string, value: string) => !many(query[key]).length || many(query[key]).includes(value);
    const found = documentsOf(world, businessOf(caller))
      .map(document => viewDocument(call, document))
      .filter(
        d =>
          fits('documentType', d.documentType) &&
          fits('documentStatus', d.documentStatus) &&
          fits('payment_status', d.paymentStatusName) &&
          fits('dueAmountAcknowledgementStatus', d.dueAmountAcknowledgementStatus) &&
          holds(`${d.docNumber} ${d.products[0].itemName}`, query['search']),
      )
      .sort((a, b) => b.orderDate.localeCompare(a.orderDate));
    return page(found, query);
  },
  'GET OMS/order/seller-loans': ({ world, caller }) => ({ loans: viewSellerLoans(world, businessOf(caller)) }),
  'POST OMS/order/due-amount-acknowledgements': call => {
    const order = ownOrder(call, call.body.orderId);
    if (order.buyer !== businessOf(call.caller)) refuse('Only the buyer can confirm this');
    order.acknowledged = true;
    return {};
  },
  'GET OMS/payment-received': call => {
    const paid = many(call.query['orderId'])
      .map(id => ownOrder(call, id))
      .filter(o => o.paid > 0)
      .map(o => ({
        id: Number(o._id) * 10,
        orderId: Number(o._id),
        amount: o.paid,
        currencyCode: o.currencyCode,
        paymentStatus: 'Accepted',
        paymentModeName: 'Bank transfer',
        paymentDate: o.createdAt,
      }));
    return page(paid, { limit: -1 });
  },
};
export default money;
