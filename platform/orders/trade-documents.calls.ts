import { dayOf } from '@app/core/dates';
import { aboutText, amountText, sumsOf, sumText, toCoins } from '@app/core/money';
import type { OrderValues } from '@app/records/orders';
import { CHARGE } from '@app/zoltra-oms/order-terms';
import { type Area, type Call, languageOf } from '../area';
import { nameOf, ownCurrency } from '../businesses/organizations';
import { businessOf } from '../callers';
import { checkGuarantee, offerLoan } from '../credit/guarantee';
import { isPast } from '../credit/lender';
import { orderConsent } from '../hosted/legal';
import { conversionFactor, currencyOf, moneyText } from '../lists/currencies';
import { openOf } from '../money/ledger';
import { dueOf, paidOf } from '../money/payments';
import { dayText } from '../notices/notice-words';
import { speakTo } from '../partner-pages/partner-words';
import { recordSent, recordsSent } from '../sent';
import { wordIn } from '../words';
import { refuse } from '../world';
import { openAmendment } from './amendments';
import { answerChange, checkLoans, move, MOVES } from './moves';
import { sendOrderCode, takeOrderCode } from './order-codes';
import { termsOf } from './order-terms';
import { changed, happened, isAgreed, isGuaranteed, numberOf, type OrderRow, orders, otherSide, ownOrder, tellOther } from './orders';
import { documentsOf } from './orders.view';
import { documentPage, type ToRead } from './trade-document.page';

type Facts = [label: string, value: string][];
type Document = ReturnType<typeof documentsOf>[number];

/** What waits for the caller's yes under the number of an order, or of one of its documents. */
function askedUnder(call: Call, id: unknown) {
  const { caller } = call;
  const own = businessOf(caller);
  const order = ownOrder(call, id);
  // Orders that ship with this one are answered together with it.
  const all = [order, ...orders.filter(o => o.parentOrderId === Number(order._id))];
  const waiting = all.filter(o => o.state === 'created' && o[otherSide(o.by)] === own);
  const proposed = order._id === String(id) ? openAmendment(order) : undefined;
  const change = proposed?.answers[own] === 'Pending' ? proposed : undefined;
  const debit = documentsOf(own).find(
    d => d.id === Number(id) && d.documentType === 'Invoice Debit Note' && d.documentStatus === 'Initialized',
  );
  // The consent sends this back, so that it counts for what was read.
  return { order, waiting, change, debit, asked: change?._id ?? debit?.amount };
}

/** Accepts orders with one code, which was sent for the first of them. */
function accept(call: Call<{ otp: string }>, waiting: readonly OrderRow[], hasConsent: boolean): void {
  const { caller, body } = call;
  const [first = changed()] = waiting;
  checkLoans(waiting, businessOf(caller), hasConsent);
  takeOrderCode(call, 'Order Approved', first._id, body.otp);
  for (const order of waiting) move(call, order, MOVES['Accepted']);
}

/** What the buyer accepts on top of the price is owed like the rest of it. */
function acceptDebit(call: Call, order: OrderRow, amount: number): void {
  const { currencyCode: currency, lines } = order;
  const [{ quantity, unitCode }] = lines;
  if (isGuaranteed(order)) checkGuarantee(order.buyer, [{ grandTotal: amount, currencyCode: currency }]);
  const charge = { itemSourceId: '', itemSourceType: CHARGE, itemName: order.debit!.reason, quantity, unitCode };
  lines.push({ ...charge, rate: amount / quantity, amount, amountWithTax: 0 });
  order.grandTotal = toCoins(order.grandTotal + amount, currency);
  order.debit = undefined;
  offerLoan(order);
  happened(order, 'buyer', 'debited');
  tellOther(order, 'buyer', { title: 'Debit note', says: '{name} has accepted the debit note of {order}.' });
}

// What there is to read

const dayFor = (call: Call) => (kept: string) => dayOf(kept) && dayText(kept)[languageOf(call)];

/** What a foreign sum comes to in the caller's own currency. */
function worthOf(call: Call, all: readonly OrderRow[]): string | undefined {
  const own = ownCurrency(call);
  if (all.every(({ currencyCode }) => currencyCode === own.currency_code)) return undefined;
  const amounts = all.map(o => o.grandTotal * conversionFactor(currencyOf(o.currencyCode), own));
  return speakTo(call)('about-sum', {
    sum: aboutText({ amount: amounts.reduce((sum, amount) => sum + amount), currency: own.currency_code }),
  });
}

/** What somebody has to know who agrees to an order: the goods, by when it is paid, on which terms. */
function factsOf(call: Call, order: OrderRow): Facts {
  const isBuyer = order.buyer === businessOf(call.caller);
  const { currencyCode: currency } = order;
  const [t, day] = [speakTo(call), dayFor(call)];
  const money = (amount: number) => moneyText(amount, currency);
  const [paid, due, left] = isAgreed(order) ? [paidOf(order), dueOf(order), openOf(order)] : [0, 0, 0];
  const facts: [string, string | false | undefined][] = [
    ...order.lines.map(({ itemName, quantity, unitCode, rate }): [string, string] => [
      itemName,
      `${amountText(quantity)} ${unitCode} × ${currency}\u00a0${amountText(rate, currency, { short: true })}/${unitCode}`,
    ]),
    [t('Paid'), paid > 0 && money(paid)],
    [t('not-confirmed-yet'), due > left && money(due - left)],
    [t(isBuyer ? 'still-to-pay' : 'still-to-get'), (paid > 0 || due > left) && money(left)],
    [t('payment-due-date'), day(order.paymentDueDate ?? '')],
    ...termsOf(order, day, languageOf(call)),
    [t('Payment guarantee'), isGuaranteed(order) && !isBuyer && t('If the buyer has not paid by then, the lender pays you.')],
  ];
  return facts.filter((fact): fact is [string, string] => !!fact[1]);
}
function changesIn(call: Call, proposed: OrderValues): Facts {
  const word = wordIn(languageOf(call));
  return Object.entries(proposed).map(([key, value]) => [
    speakTo(call)('New: {name}', { name: word(`change-${key}`) }),
    /^\d{4}-\d\d-\d\dT/.test(String(value)) ? dayFor(call)(String(value)) : word(String(value)),
  ]);
}

/** A credit or debit note is about a sum of its own, and not about all that was ordered. */
function noteFacts(call: Call, { order, documentType, docNumber, amount }: Document): Facts {
  const t = speakTo(call);
  const isDebit = documentType === 'Invoice Debit Note';
  const guarantee = t(
    isPast(order.paymentDueDate)
      ? 'The due date is over, so the lender pays this at once. You then owe it to the lender.'
      : 'If you have not paid this by the due date, the lender pays it. You then owe it to the lender.',
  );
  const isOwed = isDebit && isGuaranteed(order) && order.buyer === businessOf(call.caller);
  return [
    [isDebit ? order.debit?.reason || t('amount') : t('Taken off the price'), moneyText(amount, order.currencyCode)],
    ...(isOwed ? ([[t('Payment guarantee'), guarantee]] satisfies Facts) : []),
    [isDebit ? t('Invoice Debit Note') : wordIn(languageOf(call))(documentType), docNumber],
    [t('order'), numberOf(order)],
  ];
}

function readDocument(call: Call<{ orderId: string; title: string }>): ToRead {
  const { caller, body } = call;
  const t = speakTo(call);
  const own = businessOf(caller);
  const { order, waiting, change, debit, asked } = askedUnder(call, body.orderId);
  const note = debit ?? documentsOf(own).find(d => d.order === order && d.documentType === body.title);
  const isBuyer = order.buyer === own;
  const partner = nameOf(isBuyer ? order.seller : order.buyer);
  const all = waiting.length ? waiting : [order];
  const sum = sumsOf(all.map(({ grandTotal: amount, currencyCode: currency }) => ({ amount, currency })))
    .map(sumText)
    .join(' + ');
  const facts: Facts =
    all.length > 1
      ? all.flatMap(each => [[numberOf(each), moneyText(each.grandTotal, each.currencyCode)], ...factsOf(call, each)])
      : [...changesIn(call, change?.proposedValue ?? {}), ...factsOf(call, all[0]), [t('order'), numberOf(all[0])]];
  return {
    ...(!note && { sum, worth: worthOf(call, all) }),
    whom: t(isBuyer ? 'You buy from {name}' : 'You sell to {name}', { name: partner }),
    facts: note ? noteFacts(call, note) : facts,
    yes: waiting.length
      ? t('Accept the order for {total}', { total: sum })
      : change
        ? t('Accept')
        : debit && t('Accept {sum}', { sum: moneyText(debit.amount, order.currencyCode) }),
    asked,
    needsCode: waiting.length > 0,
    isAgreed: !waiting.length,
    loan: waiting.some(o => o.requestPaymentGuarentee && o.buyer === own) ? orderConsent(t) : undefined,
  };
}

/** Accepts or rejects several new orders at once. */
function answerTogether(call: Call<'bulkApproval'>) {
  const { caller, body } = call;
  const waiting = documentsOf(businessOf(caller)).filter(d => d.documentStatus === 'Initialized' && d.order.state === 'created');
  const answered = recordsSent(body.orders).map(({ payload }) => {
    const { id } = recordSent(recordSent(payload)['input']);
    return waiting.find(d => d.id === Number(id))?.order ?? refuse('Not all of these orders still wait for your answer');
  });
  if (body.action === 'Accepted') accept(call, answered, false);
  else for (const order of answered) move(call, order, MOVES['Rejected']);
  return { message: 'Done' };
}

const area: Area = {
  'GET PARTNER/transactions/order-detail/sale': documentPage('order'),
  'GET PARTNER/transactions/invoice-detail': documentPage('Invoice'),
  'POST PARTNER/transactions/document': readDocument,
  'POST PARTNER/transactions/code': (call: Call<{ orderId: string }>) => {
    const [first = changed()] = askedUnder(call, call.body.orderId).waiting;
    sendOrderCode(call, 'Order Approved', first._id);
    return {};
  },
  'POST PARTNER/transactions/consent': (call: Call<{ orderId: string; asked: unknown; isLoanAgreed: boolean; otp: string }>) => {
    const { order, waiting, change, debit, asked } = askedUnder(call, call.body.orderId);
    if (call.body.asked !== asked) changed();
    if (waiting.length) accept(call, waiting, !!call.body.isLoanAgreed);
    else if (change) answerChange(call, order, change, 'Approved');
    else if (debit) acceptDebit(call, order, debit.amount);
    else changed();
    return {};
  },
  'POST OMS/order/bulk-approvals': answerTogether,

  'GET OMS/order/amendment/organization': ({ caller }) => {
    const own = orders.filter(o => openAmendment(o)?.answers[businessOf(caller)] === 'Pending');
    return {
      data: own.map(order => ({
        Order: {
          orderCategory: order.orderCategory,
          documentStatus: 'Confirmed',
          orderId: Number(order._id),
          parentOrderId: order.parentOrderId ?? null,
          docNumber: numberOf(order),
          customerDetails: { customerOrganizationId: order.buyer },
          customerOrganizationName: nameOf(order.buyer),
          vendorOrganizationName: nameOf(order.seller),
        },
      })),
    };
  },
};
export default area;
