import { dayOf, inOrder } from '@app/core/dates';
import { aboutText, amountText, sumsOf, sumText, toCoins } from '@app/core/money';
import type { ConsentDocument } from '@app/records/app';
import { CHARGE } from '@app/zoltra-oms/order-terms';
import { type Area, type Call, open } from '../area';
import { nameOf, ownCurrency } from '../businesses/organizations';
import { businessOf } from '../callers';
import { checkGuarantee, offerLoan } from '../credit/guarantee';
import { isPast } from '../credit/lender';
import { SAMPLE_PDF } from '../files';
import { SYSTEM_CONFIG } from '../hosted/system-config';
import { countries } from '../lists/countries';
import { conversionFactor, currencyOf, moneyText } from '../lists/currencies';
import { openOf } from '../money/ledger';
import { dueOf, paidOf } from '../money/payments';
import { json, partnerPage } from '../partner-pages/partner-page';
import { recordSent, recordsSent } from '../sent';
import { english } from '../words';
import { refuse } from '../world';
import { openAmendment } from './amendments';
import { answerChange, checkLoans, move, MOVES } from './moves';
import { sendOrderCode, takeOrderCode } from './order-codes';
import { termsOf } from './order-terms';
import { changed, happened, isAgreed, isGuaranteed, numberOf, type OrderRow, orders, otherSide, ownOrder, tellOther } from './orders';
import { documentsOf, linesOf } from './orders.view';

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
function accept(call: Call, waiting: readonly OrderRow[], hasConsent: boolean): void {
  const { caller, body } = call;
  const [first = changed()] = waiting;
  checkLoans(waiting, businessOf(caller), hasConsent);
  takeOrderCode(call, 'Order Approved', first._id, body.otp);
  for (const order of waiting) move(call, order, MOVES['Accepted']);
}

/** What the buyer accepts on top of the price is owed like the rest of it. */
function acceptDebit(call: Call, order: OrderRow, amount: number): void {
  const { quantity, unit: unitCode, currencyCode: currency } = order;
  if (isGuaranteed(order)) checkGuarantee(order.buyer, [{ grandTotal: amount, currencyCode: currency }]);
  const charge = { itemSourceId: '', itemSourceType: CHARGE, itemName: order.debit!.reason, quantity, unitCode };
  order.lines = [...linesOf(order), { ...charge, rate: amount / quantity, amount, amountWithTax: 0 }];
  order.grandTotal = toCoins(order.grandTotal + amount, currency);
  order.debit = undefined;
  offerLoan(order);
  happened(order, 'buyer', 'debited');
  tellOther(order, 'buyer', { title: 'Debit note', says: '{name} has accepted the debit note of {order}.' });
}

// What there is to read

const dayText = (value: unknown): string => dayOf(value as string) || String(value ?? '');

/** What a foreign sum comes to in the caller's own currency. */
function worthOf(call: Call, all: readonly OrderRow[]): string | undefined {
  const own = ownCurrency(call);
  if (all.every(({ currencyCode }) => currencyCode === own.currency_code)) return undefined;
  const amounts = all.map(o => o.grandTotal * conversionFactor(currencyOf(o.currencyCode), own));
  return `about ${aboutText({ amount: amounts.reduce((sum, amount) => sum + amount), currency: own.currency_code })}`;
}

/** What somebody has to know who agrees to an order: the goods, by when it is paid, on which terms. */
function factsOf(call: Call, order: OrderRow): Facts {
  const { caller } = call;
  const isBuyer = order.buyer === businessOf(caller);
  const { currencyCode: currency } = order;
  const money = (amount: number) => moneyText(amount, currency);
  const [paid, due, left] = isAgreed(order) ? [paidOf(order), dueOf(order), openOf(order)] : [0, 0, 0];
  const facts: [string, string | false | undefined][] = [
    ...linesOf(order).map(({ itemName, quantity, unitCode, rate }): [string, string] => [
      itemName,
      `${amountText(quantity)} ${unitCode} × ${currency}\u00a0${amountText(rate, currency, { short: true })}/${unitCode}`,
    ]),
    ['Paid', paid > 0 && money(paid)],
    ['Not confirmed yet', due > left && money(due - left)],
    [isBuyer ? 'Still to pay' : 'Still to get', (paid > 0 || due > left) && money(left)],
    ['Payment due by', order.paymentDueDate && dayText(order.paymentDueDate)],
    ...termsOf(order, dayText),
    ['Payment guarantee', isGuaranteed(order) && !isBuyer && 'If the buyer has not paid by then, the lender pays you.'],
  ];
  return facts.filter((fact): fact is [string, string] => !!fact[1]);
}
const changesIn = (proposed: Record<string, unknown>): Facts =>
  Object.entries(proposed).map(([key, value]) => [
    `New: ${english(`change-${key}`)}`,
    /^\d{4}-\d\d-\d\dT/.test(String(value)) ? dayText(value) : String(value),
  ]);

/** A credit or debit note is about a sum of its own, and not about all that was ordered. */
function noteFacts(call: Call, { order, documentType, docNumber, amount }: Document): Facts {
  const { caller } = call;
  const isDebit = documentType === 'Invoice Debit Note';
  const guarantee = isPast(order.paymentDueDate)
    ? 'The due date is over, so the lender pays this at once. You then owe it to the lender.'
    : 'If you have not paid this by the due date, the lender pays it. You then owe it to the lender.';
  return [
    [isDebit ? order.debit?.reason || 'Amount' : 'Taken off the price', moneyText(amount, order.currencyCode)],
    ...(isDebit && isGuaranteed(order) && order.buyer === businessOf(caller) ? ([['Payment guarantee', guarantee]] satisfies Facts) : []),
    [documentType, docNumber],
    ['Order', numberOf(order)],
  ];
}

function readDocument(call: Call) {
  const { caller, body } = call;
  const own = businessOf(caller);
  const { order, waiting, change, debit, asked } = askedUnder(call, body.orderId);
  const note = debit ?? documentsOf(own).find(d => d.order === order && d.documentType === body.title);
  const isBuyer = order.buyer === own;
  const partner = nameOf(isBuyer ? order.seller : order.buyer);
  const all = waiting.length ? waiting : [order];
  const sum = sumsOf(all.map(({ grandTotal: amount, currencyCode: currency }) => ({ amount, currency })))
    .map(sumText)
    .join(' + ');
  const facts =
    all.length > 1
      ? all.flatMap((each): Facts => [[numberOf(each), moneyText(each.grandTotal, each.currencyCode)], ...factsOf(call, each)])
      : [...changesIn(change?.proposedValue ?? {}), ...factsOf(call, all[0]), ['Order', numberOf(all[0])]];
  return {
    ...(!note && { sum, worth: worthOf(call, all) }),
    whom: `${isBuyer ? 'You buy from' : 'You sell to'} ${partner}`,
    facts: note ? noteFacts(call, note) : facts,
    yes: waiting.length
      ? `Accept the order for ${sum}`
      : change
        ? 'Accept'
        : debit && `Accept ${moneyText(debit.amount, order.currencyCode)}`,
    asked,
    needsCode: waiting.length > 0,
    isAgreed: !waiting.length,
    loan: waiting.some(o => o.requestPaymentGuarentee && o.buyer === own) ? CONSENT.docscript : undefined,
  };
}

const CONSENT = SYSTEM_CONFIG['order-consent'] as ConsentDocument;
const certificate = `/dam/files/${SAMPLE_PDF}/certificate-of-origin.pdf`;

/** One document of an order, which tells what is agreed to and takes the consent. */
const documentPage = (title: string) =>
  open(({ origin }) =>
    partnerPage({
      title,
      body: `<style>
html body{padding-top:4px}
#sum{display:flex;flex-wrap:wrap;align-items:baseline;gap:0 8px;margin:0}#sum b{font:var(--zg-t-xl);color:var(--zg-ink)}
#whom{font-weight:600;color:var(--zg-ink)}
#code{display:flex;align-items:center;gap:12px;margin:0 0 8px}#code input{flex:none;width:112px;font:var(--zg-t-xl);text-align:center}
#facts li{display:flex;flex-wrap:wrap;justify-content:space-between;gap:0 12px;padding:6px 0}
#buttons{display:contents}#buttons button:not(.quiet){position:sticky;bottom:12px;box-shadow:0 0 0 12px var(--zg-page)}
</style>
<p id="sum"></p><p id="whom"></p>
<label id="code" hidden>The code that we sent to your phone<input inputmode="numeric" autocomplete="one-time-code" maxlength="4"></label>
<p class="wrong" role="alert"></p>
<ul id="facts"></ul><p id="loan" hidden></p>
<label id="loan-yes" class="tick" hidden><input type="checkbox"> I give consent to this payment guarantee</label>`,
      script: `
const orderId = query.get('orderId') ?? JSON.parse(query.get('data') ?? '{}').orderId;
const part = id => document.getElementById(id);
const say = text => {
  document.querySelector('.wrong').textContent = text;
  document.querySelector('.wrong').scrollIntoView({ block: 'nearest' });
};
const lead = field => {
  field.focus();
  field.scrollIntoView({ block: 'center' });
};
const ask = async (path, more) => {
  say('');
  const answer = await call(path, { orderId, ...more }).catch(() => null);
  if (answer?.ok) return true;
  // The order has changed meanwhile.
  if (answer?.status === 409) await show();
  say(answer ? (await answer.json()).message : 'The connection dropped. Please try again.');
};
// Days are written as everywhere in the app.
const inOrder = ${String(inOrder)};
const codes = ${json(Object.fromEntries(countries.all().map(c => [c.country_name, c.country_code])))};
const countryNames = new Intl.DisplayNames(column < 0 ? 'en' : language, { type: 'region' });
const inWords = (label, value) => {
  const isPlace = column >= 0 && ['From', 'To'].includes(label);
  const named = entry => (words[entry] ? t(entry) : isPlace && codes[entry] ? countryNames.of(codes[entry]) : entry);
  // Of a list, each entry has a name of its own.
  if (!words[value]) value = value.split(', ').map(named).join(', ');
  if (!/^\\d{4}-\\d\\d-\\d\\d$/.test(value)) return value;
  const day = new Date(value).toLocaleDateString(column < 0 ? 'en' : language, { dateStyle: 'medium', timeZone: 'UTC' });
  return column < 0 ? inOrder(day) : day;
};
const row = ([label, value]) => {
  const made = element('li');
  made.append(element('span', label), element('b', inWords(label, value)));
  return made;
};
const show = async () => {
  part('buttons').replaceChildren();
  const answer = await begin(() => call('/partner/transactions/document', { orderId, title: query.get('title') }));
  const { sum, worth, whom, facts, yes, asked, needsCode, loan, isAgreed, message } = await answer.json();
  if (!answer.ok) return say(message);
  part('sum').replaceChildren(...(sum ? [element('b', sum), element('small', worth)] : []));
  part('whom').textContent = whom;
  part('facts').replaceChildren(...facts.map(row));
  part('loan').textContent = loan;
  part('loan').hidden = part('loan-yes').hidden = !loan;
  // Whatever binds is asked for with a code, as everywhere else.
  const agree = async () => {
    const { control: code } = part('code');
    const { control: tick } = part('loan-yes');
    if (loan && !tick.checked) return lead(tick);
    if (needsCode && part('code').hidden) part('code').hidden = !(await ask('/partner/transactions/code'));
    if (needsCode && !code.value) return lead(code);
    const isDone = await ask('/partner/transactions/consent', { asked, otp: code.value, isLoanAgreed: !!loan });
    if (isDone) tell({ close: true, isSubmit: true });
  };
  if (yes) button(yes, agree);
  // The last digit sends it, as in the app.
  part('code').control.oninput = ({ target }) => target.value.length === 4 && part('buttons').firstChild?.click();
  if (!isAgreed) return;
  button('Open the certificate of origin', () => tell({ uploadedDocDownload: { res: ${JSON.stringify(origin + certificate)} } }), true);
  button('Save this document', () => tell({ res: file('Order ' + orderId, 'order.txt') }), true);
  button('Save the terms', () => tell({ fileBlob: file('Terms of order ' + orderId, 'terms.txt') }), true);
};
await show();`,
    }),
  );

/** Accepts or rejects several new orders at once. */
function answerTogether(call: Call) {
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
  'GET PARTNER/transactions/order-detail/sale': documentPage('Order'),
  'GET PARTNER/transactions/invoice-detail': documentPage('Invoice'),
  'POST PARTNER/transactions/document': readDocument,
  'POST PARTNER/transactions/code': call => {
    const [first = changed()] = askedUnder(call, call.body.orderId).waiting;
    sendOrderCode(call, 'Order Approved', first._id);
    return {};
  },
  'POST PARTNER/transactions/consent': call => {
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
