/*
 * Answers what a business looks up about its money: limits, loans, wallet, bank accounts, trade
 * documents and accepted payments. Handlers mostly take the business from the caller, read the
 * seeded tables and reshape the rows into the answer. What is set here is the buyer's
 * acknowledgement on an order, which the document list then shows as a status of its own for each
 * side.
 */
import { type Area, type Call, holds, many, page, run } from '../area';
import { businessOf } from '../callers';
import { bankAccounts } from '../seeds/bank-accounts';
import { creditLineOf, GUARANTEE_PRODUCT, viewMoney } from '../seeds/credit-lines';
import { viewDrawings, viewLines, viewSellerLoans } from '../seeds/drawings';
import { ownOrder } from '../orders';
import { documentsOf } from '../seeds/orders';
import { organizations } from '../seeds/organizations';
import { paymentsOf, paymentStatusOf } from '../seeds/payments';
import { profiles } from '../seeds/profiles';
import { walletOf } from '../seeds/wallets';
import { refuse } from '../world';
import { orderList } from './orders';

const moneyOf = ({ world, caller }: Call) => viewMoney(world, businessOf(caller));

/** An order's document as the lists of trade documents show it. */
function viewDocument({ world, caller }: Call, { order, ...document }: ReturnType<typeof documentsOf>[number]) {
  // `order` was taken out of the document above, so the answer holds only the fields picked from
  // it below and not the whole row.
  const buyer = organizations(world).need(order.buyer);
  const seller = organizations(world).need(order.seller);
  // One order gives two further numbers by an added last digit: order 12 becomes purchase 121 and
  // sale 122, which can't collide with those of order 13. This needs ids that are numeric. Until
  // the buyer has acknowledged the amount, the buyer reads `Pending` and the seller `Requested`
  // for the same order.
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
    paymentStatusName: paymentStatusOf(world, order),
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
    // Without a phone for payments the general number of the business is offered instead, marked
    // as not verified whatever it says itself. That also happens after the removal of a colleague
    // has cleared the phone.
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
    // What can be spent is the total less what is held: with 1000 in total and 300 held, `amount`
    // is 700 while `totalAmount` stays 1000.
    const { accountId, accountNumber, accountHolderName, total, held } = wallet;
    return {
      data: {
        account_balance_response: {
          data: { amount: total - held, balances: { totalAmount: total }, account: { accountNumber, accountHolderName }, accountId },
        },
      },
    };
  },
  // Whose accounts they are stands in the question: the letter to a lender names the seller's.
  'POST PAY/:realm/:user/bank-accounts/history': ({ world, body }) => {
    // The id is compared as text, so a number in the body matches too. For an unknown id `owner`
    // is undefined and the list comes back empty instead of a refusal.
    const owner = profiles(world).find(p => p.system_user_id === String(body.userId))?.organization;
    return { data: bankAccounts(world).filter(a => a.organization === owner && a.status === 'Verified') };
  },
  'GET ACC/bank-accounts': ({ world, caller }) => bankAccounts(world).filter(a => a.organization === caller.organizationId),

  // Both empty lists stand after the spread, so they stay empty whatever the drawings contain.
  [run('contract-transaction-history')]: ({ world, caller }) => ({
    data: { ...viewDrawings(world, businessOf(caller)), transactions: [], etms: [] },
  }),
  [run('get-multi-loc-loan-details-v2')]: ({ world, caller }) => ({ data: viewLines(world, businessOf(caller)) }),
  // A business without a credit line still gets the product, with a maximum of 0 and, where the
  // money view has no entry, an empty list of loans.
  [run('pg-products-fetch-apply')]: ({ world, caller }) => {
    const line = creditLineOf(world, businessOf(caller));
    const product = { id: GUARANTEE_PRODUCT, name: 'Payment guarantee', loanType: 'GUARANTEE', maxPrincipal: line?.allowedLimit ?? 0 };
    const loans = viewMoney(world, businessOf(caller)).data[0]?.transcationDetail.pgData as { loans?: object[] } | undefined;
    return { success: true, data: { pgEnabledLoanProducts: [product], loans: loans?.loans ?? [] } };
  },
  [run('fetch-documents-to-recollect')]: ({ world, caller }) => {
    const line = creditLineOf(world, businessOf(caller));
    // A line without any agreement counts as missing one as well, because undefined isn't
    // `COMPLETED`. Without a line that pays sellers nothing is asked for at all.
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
    // Asked for by their own status, whole orders are meant and not their documents.
    if (query['order_status'] !== undefined) return orderList(call);
    // A filter that wasn't sent lets everything pass; one with several values passes a document
    // that matches any of them.
    const fits = (key: string, value: string) => !many(query[key]).length || many(query[key]).includes(value);
    // Documents are turned into their view before filtering, since payment and acknowledgement
    // status are worked out only there. Paging comes last, so that pages are cut from the filtered
    // list, newest order first.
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
    // The seller sees this order in their list too, but it is the buyer who owes the amount.
    if (order.buyer !== businessOf(call.caller)) refuse('Only the buyer can confirm this');
    // Confirming twice changes nothing more.
    order.acknowledged = true;
    return {};
  },
  'GET OMS/payment-received': call => {
    // Each id passes `ownOrder` before its payments are read. Without an id the list is empty, and
    // payments in another state than `Accepted` are left out.
    const paid = many(call.query['orderId'])
      .flatMap(id => paymentsOf(call.world, ownOrder(call, id)))
      .filter(p => p.status === 'Accepted')
      .map(({ _id, order, amount, currencyCode, status, paymentModeName, paymentDate }) => ({
        id: Number(_id),
        orderId: Number(order),
        amount,
        currencyCode,
        paymentStatus: status,
        paymentModeName,
        paymentDate,
      }));
    // A fixed limit is passed instead of the query, so paging values sent by the caller have no
    // effect here.
    return page(paid, { limit: -1 });
  },
};
export default money;
