// Reading and accepting trade documents, on the page that the app frames, and several new orders at once.

import { storedDay } from '@app/core/dates';
import { approximateText, amountText, sumsOf, sumText, roundAmount } from '@app/core/money';
import type { OrderValues } from '@app/records/orders';
import { CHARGE } from '@app/zoltra-oms/order-terms';
import { nameOf, ownCurrency } from '../businesses/organizations';
import { businessOf } from '../callers';
import { checkGuarantee, updateLoanOffer } from '../credit/guarantee';
import { isPast } from '../credit/lender';
import { type Area, type Call, languageOf } from '../endpoint';
import { orderConsent } from '../hosted/legal';
import { conversionFactor, currencyOf, moneyText } from '../lists/currencies';
import { payableAmountOf } from '../money/ledger';
import { unpaidAmountOf, paidAmountOf } from '../money/payments';
import { dayText } from '../notices/notice-words';
import { type PartnerText, translatorFor } from '../partner-pages/partner-words';
import { readObject, readObjects, requireValues } from '../read-input';
import { wordIn } from '../words';
import { refuse } from '../world';
import { openAmendment } from './amendments';
import { decideAmendment, checkGuarantees, applyTransition, TRANSITIONS } from './transitions';
import { sendOrderCode, verifyOrderCode } from './order-codes';
import { termsOf } from './order-terms';
import {
  refuseAsChanged,
  recordStep,
  isAgreed,
  isGuaranteed,
  orderNumberOf,
  type OrderRow,
  orders,
  otherSide,
  ownOrder,
  sideOf,
  notifyOtherSide,
} from './orders';
import { documentsOf } from './orders.view';
import { pdfOf, suppliedPapersOf } from './papers';
import { statusOfSeveral } from './repeated-values';
import { documentPage, type DocumentToRead } from './trade-document.page';

type Facts = [label: string, value: string][];
type Document = ReturnType<typeof documentsOf>[number];

/** What the caller still has to accept under this number: new orders, a change of an order, or a debit note. */
function documentsToAccept(call: Call, id: unknown) {
  const { caller } = call;
  const own = businessOf(caller);
  const order = ownOrder(call, id);
  // Orders that ship together with this one are accepted together with it.
  const all = [order, ...orders.filter(o => o.parentOrderId === Number(order._id))];
  const waiting = all.filter(o => o.state === 'created' && o[otherSide(o.placedBy)] === own);
  const proposed = order._id === String(id) ? openAmendment(order) : undefined;
  const change = proposed?.decisions[own] === 'Pending' ? proposed : undefined;
  const debit = documentsOf(own).find(
    d => d.id === Number(id) && d.documentType === 'Invoice Debit Note' && d.documentStatus === 'Initialized',
  );
  // The consent sends `version` back, so that it only counts for the version that was read.
  return { order, waiting, change, debit, version: change?._id ?? debit?.amount };
}

/** Accepts orders with one code, which was sent for the first of them. */
function acceptOrders(call: Call, waiting: readonly OrderRow[], hasConsent: boolean, otp: unknown): void {
  const { caller } = call;
  const [first = refuseAsChanged()] = waiting;
  checkGuarantees(waiting, businessOf(caller), hasConsent);
  verifyOrderCode(call, 'Order Approved', first._id, otp);
  for (const order of waiting) applyTransition(call, order, TRANSITIONS['Accepted']);
}

/** Accepts a debit note. Its amount becomes part of the price, and is owed like the rest. */
function acceptDebit(call: Call, order: OrderRow, amount: number): void {
  const { currencyCode: currency, lines } = order;
  const [{ quantity, unitCode }] = lines;
  if (isGuaranteed(order)) checkGuarantee(order.buyer, [{ grandTotal: amount, currencyCode: currency }]);
  const charge = { itemSourceId: '', itemSourceType: CHARGE, itemName: order.debitNote!.reason, quantity, unitCode };
  lines.push({ ...charge, rate: amount / quantity, amount, amountWithTax: 0 });
  order.grandTotal = roundAmount(order.grandTotal + amount, currency);
  order.debitNote = undefined;
  updateLoanOffer(order);
  recordStep(order, 'buyer', 'debited');
  notifyOtherSide(order, 'buyer', { title: 'Debit note', says: '{name} has accepted the debit note of {order}.' });
}

// The content of a document

const dayFor = (call: Call) => (day: string) => storedDay(day) && dayText(day)[languageOf(call)];

/** The total in the caller's own currency; undefined if the orders are in that currency already. */
function totalInOwnCurrency(call: Call, all: readonly OrderRow[]): string | undefined {
  const own = ownCurrency(call);
  if (all.every(({ currencyCode }) => currencyCode === own.currency_code)) return undefined;
  const amounts = all.map(o => o.grandTotal * conversionFactor(currencyOf(o.currencyCode), own));
  return translatorFor(call)('about-sum', {
    sum: approximateText({ amount: amounts.reduce((sum, amount) => sum + amount), currency: own.currency_code }),
  });
}

/** What the caller has to know before accepting an order: the goods, the due day and the terms. */
function factsOf(call: Call, order: OrderRow): Facts {
  const isBuyer = order.buyer === businessOf(call.caller);
  const { currencyCode: currency } = order;
  const t = translatorFor(call);
  const day = dayFor(call);
  const money = (amount: number) => moneyText(amount, currency);
  // Until both sides have agreed to an order, nothing of it is paid or owed.
  const paid = isAgreed(order) ? paidAmountOf(order) : 0;
  const unpaid = isAgreed(order) ? unpaidAmountOf(order) : 0;
  const payable = isAgreed(order) ? payableAmountOf(order) : 0;
  const facts: [string, string | false | undefined][] = [
    ...order.lines.map(({ itemName, quantity, unitCode, rate }): [string, string] => [
      itemName,
      `${amountText(quantity)} ${unitCode} × ${currency}\u00a0${amountText(rate, currency, { short: true })}/${unitCode}`,
    ]),
    [t('Paid'), paid > 0 && money(paid)],
    [t('not-confirmed-yet'), unpaid > payable && money(unpaid - payable)],
    [t(isBuyer ? 'still-to-pay' : 'still-to-get'), (paid > 0 || unpaid > payable) && money(payable)],
    [t('payment-due-date'), day(order.paymentDueDate ?? '')],
    ...termsOf(order, day, languageOf(call)),
    [t('Payment guarantee'), isGuaranteed(order) && !isBuyer && t('If the buyer has not paid by then, the lender pays you.')],
  ];
  return facts.filter((fact): fact is [string, string] => !!fact[1]);
}
/** What the caller has to know before accepting a change of an order: its old and new values, then what stays as it is. */
function changedFactsOf(call: Call, order: OrderRow, proposed: OrderValues): Facts {
  const word = wordIn(languageOf(call));
  const known = factsOf(call, order);
  const changed = Object.entries(proposed).map(([key, value]) => ({
    name: word(`change-${key}`),
    value: /^\d{4}-\d\d-\d\dT/.test(String(value)) ? dayFor(call)(String(value)) : word(String(value)),
  }));
  return [
    ...changed.map(({ name, value }): [string, string] => {
      const old = known.find(([label]) => label === name);
      return [translatorFor(call)('New: {name}', { name }), old ? `${old[1]} → ${value}` : value];
    }),
    ...known.filter(([label]) => !changed.some(({ name }) => name === label)),
  ];
}

/** The facts of a credit or debit note, which is about its own amount and not about the whole order. */
function noteFacts(call: Call, { order, documentType, documentStatus, docNumber, amount }: Document): Facts {
  const t = translatorFor(call);
  const isDebit = documentType === 'Invoice Debit Note';
  const guarantee = t(
    isPast(order.paymentDueDate)
      ? 'The due date is over, so the lender pays this at once. You then owe it to the lender.'
      : 'If you have not paid this by the due date, the lender pays it. You then owe it to the lender.',
  );
  const isOwed = isDebit && isGuaranteed(order) && order.buyer === businessOf(call.caller);
  return [
    [isDebit ? order.debitNote?.reason || t('amount') : t('Taken off the price'), moneyText(amount, order.currencyCode)],
    ...(isOwed ? ([[t('Payment guarantee'), guarantee]] satisfies Facts) : []),
    [isDebit ? t('Invoice Debit Note') : wordIn(languageOf(call))(documentType), docNumber],
    [t('order'), orderNumberOf(order)],
    ...(isDebit && documentStatus === 'Initialized'
      ? ([[t('You don’t agree?'), t('Write to the seller. This only counts once you accept it.')]] satisfies Facts)
      : []),
  ];
}

/** What the reader of a document can save: the note that they read, or else the order with its invoice. */
function filesOf(call: Call, order: OrderRow, note?: Document): DocumentToRead['files'] {
  const documents = note ? [note] : documentsOf(businessOf(call.caller)).filter(d => d.order === order && !d.documentType.includes('Note'));
  const labels = { PO: 'Save the order', SO: 'Save the order', Bill: 'Save the invoice', Invoice: 'Save the invoice' } as const;
  const certificate = suppliedPapersOf(call, order).find(({ documentType }) => documentType === 'Certificate of origin');
  return [
    ...documents.map((d): [PartnerText, string] => [labels[d.documentType as keyof typeof labels] ?? 'Save this document', pdfOf(call, d)]),
    ...(certificate ? [['Open the certificate of origin', certificate.mediaUrl] as [PartnerText, string]] : []),
  ];
}

/** What a document's page shows: what the caller has to accept, or what was agreed already. */
function readDocument(call: Call<{ orderId: string; title: string }>): DocumentToRead {
  const { caller, body } = call;
  const t = translatorFor(call);
  const own = businessOf(caller);
  const { order, waiting, change, debit, version } = documentsToAccept(call, body.orderId);
  const note = debit ?? documentsOf(own).find(d => d.order === order && d.documentType === body.title);
  const isBuyer = order.buyer === own;
  const partner = nameOf(isBuyer ? order.seller : order.buyer);
  const all = waiting.length ? waiting : [order];
  const sum = sumsOf(all.map(({ grandTotal: amount, currencyCode: currency }) => ({ amount, currency })))
    .map(sumText)
    .join(' + ');
  const facts: Facts =
    all.length > 1
      ? all.flatMap(each => [[orderNumberOf(each), moneyText(each.grandTotal, each.currencyCode)], ...factsOf(call, each)])
      : [...changedFactsOf(call, all[0], change?.proposedValue ?? {}), [t('order'), orderNumberOf(all[0])]];
  if (change) facts.push([t('You don’t agree?'), t('You can reject the change on the page of the order.')]);
  let acceptLabel: string | undefined;
  if (waiting.length) acceptLabel = t('Accept the order for {total}', { total: sum });
  else if (change) acceptLabel = t('Accept');
  else if (debit) acceptLabel = t('Accept {sum}', { sum: moneyText(debit.amount, order.currencyCode) });
  return {
    ...(!note && { sum, sumInOwnCurrency: totalInOwnCurrency(call, all) }),
    partnerLine: t(isBuyer ? 'You buy from {name}' : 'You sell to {name}', { name: partner }),
    facts: note ? noteFacts(call, note) : facts,
    acceptLabel,
    version,
    needsCode: waiting.length > 0,
    files: waiting.length ? [] : filesOf(call, order, note),
    loan: waiting.some(o => o.requestPaymentGuarentee && o.buyer === own) ? orderConsent(t) : undefined,
  };
}

/** Accepts or rejects several new orders at once. */
function answerOrders(call: Call<'bulkApproval'>) {
  const { caller, body } = call;
  const waiting = documentsOf(businessOf(caller)).filter(d => d.documentStatus === 'Initialized' && d.order.state === 'created');
  const answered = readObjects(body.orders).map(({ payload }) => {
    const input = readObject(readObject(payload)['input']);
    const { order } = waiting.find(d => d.id === Number(input['id'])) ?? refuse('Some of these orders no longer need your answer');
    requireValues(input, statusOfSeveral(order, sideOf(order, businessOf(caller)), String(body.action)));
    return order;
  });
  // Unlike elsewhere, the code is sent as a number, without its leading zeros.
  const otp = typeof body.otp === 'number' && String(body.otp).padStart(4, '0');
  if (body.action === 'Accepted') acceptOrders(call, answered, false, otp);
  else for (const order of answered) applyTransition(call, order, TRANSITIONS['Rejected']);
  return { message: 'Done' };
}

const area: Area = {
  'GET PARTNER/transactions/order-detail/sale': documentPage('order'),
  'GET PARTNER/transactions/invoice-detail': documentPage('Invoice'),
  'POST PARTNER/transactions/document': readDocument,
  'POST PARTNER/transactions/code': (call: Call<{ orderId: string }>) => {
    const [first = refuseAsChanged()] = documentsToAccept(call, call.body.orderId).waiting;
    sendOrderCode(call, 'Order Approved', first._id);
    return {};
  },
  'POST PARTNER/transactions/consent': (call: Call<{ orderId: string; version: unknown; isLoanAgreed: boolean; otp: string }>) => {
    const { order, waiting, change, debit, version } = documentsToAccept(call, call.body.orderId);
    if (call.body.version !== version) refuseAsChanged();
    if (waiting.length) acceptOrders(call, waiting, !!call.body.isLoanAgreed, call.body.otp);
    else if (change) decideAmendment(call, order, change, 'Approved');
    else if (debit) acceptDebit(call, order, debit.amount);
    else refuseAsChanged();
    return {};
  },
  'POST OMS/order/bulk-approvals': answerOrders,

  'GET OMS/order/amendment/organization': ({ caller }) => {
    const toDecide = orders.filter(o => openAmendment(o)?.decisions[businessOf(caller)] === 'Pending');
    return {
      data: toDecide.map(order => ({
        Order: {
          orderCategory: order.orderCategory,
          documentStatus: 'Confirmed',
          orderId: Number(order._id),
          parentOrderId: order.parentOrderId ?? null,
          docNumber: orderNumberOf(order),
          customerDetails: { customerOrganizationId: order.buyer },
          customerOrganizationName: nameOf(order.buyer),
          vendorOrganizationName: nameOf(order.seller),
        },
      })),
    };
  },
};
export default area;
