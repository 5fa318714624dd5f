/*
 * Serves the pages on which a business reads an order, a change of it or a debit note, and takes
 * the answer to it. A page arrives without facts: its script posts for them, then asks for a code
 * if orders are still to be accepted, and at last posts the consent. Everything is worked out anew
 * from the world on each of these requests, so a text naming the change and the debit amount
 * travels to the page and back to show whether they are still the same. Approval of several orders
 * at once takes a route of its own, but ends in the same step that sets the state of an order and
 * tells the other side.
 */
import { dayOf, inOrder } from '@app/core/dates';
import { aboutText, amountText, sumsOf, sumText, toCoins } from '@app/core/money';
import type { ConsentDocument } from '@app/records/app';
import type { OrderConsent } from '@app/records/orders';
import { CHARGE } from '@app/zoltra-oms/order-terms';
import { type Area, type Call, open } from '../area';
import { businessOf } from '../callers';
import { codeFor, sendCode, takeCode } from '../codes';
import { checkGuarantee, offerLoan } from '../guarantee';
import { answerChange, changed, checkAcceptance, happened, linesOf, ownOrder, sideOf, tellOther } from '../orders';
import { termsOf } from '../order-terms';
import { json, partnerPage } from '../partner-page';
import { type AmendmentRow, openAmendment } from '../seeds/amendments';
import { documentsOf, isAgreed, isGuaranteed, numberOf, type OrderRow, orders } from '../seeds/orders';
import { SAMPLE_PDF } from '../seeds/files';
import { countries } from '../seeds/countries';
import { conversionFactor, currencyOf } from '../seeds/currencies';
import { isPast } from '../seeds/lender';
import { organizations } from '../seeds/organizations';
import { dueOf, paidOf, waitingOf } from '../seeds/payments';
import { SYSTEM_CONFIG } from '../seeds/system-config';
import { areas } from '../words';
import { recordSent, recordsSent } from '../sent';
import { refuse, type World } from '../world';
import { ownCurrency } from './currencies';
import { checkPhone } from './deliveries';

/** The order of a document and what ships elsewhere with it: whatever of them waits for the caller's answer. */
function waitingOrders(call: Call, order: OrderRow): OrderRow[] {
  const own = businessOf(call.caller);
  // An order keeps the number of its parent as a number while ids are text, hence the conversion.
  // Parts in which the caller is neither buyer nor seller are left out.
  const parts = orders(call.world).filter(o => o.parentOrderId === Number(order._id) && [o.buyer, o.seller].includes(own));
  // The side that made an order can't answer it: if the seller made it, it waits for the buyer,
  // and the seller gets an empty list. The order itself goes through the same test, so the result
  // may hold parts only.
  return [order, ...parts].filter(o => o.state === 'created' && o.by !== sideOf(o, own));
}

/** The change and the debit note that somebody reads: others may take their place before the yes is there. */
const askedWith = (call: Call, id: unknown): string => [changeFor(call, id)?._id, debitFor(call, id)?.amount].join(' ');

/** Consent to an order, or to what has come up since: a change of it, or a debit note, which has a number of its own. */
function agreeTo(call: Call, id: unknown, consent?: OrderConsent): void {
  const { world, caller, body } = call;
  const order = ownOrder(call, id);
  const side = sideOf(order, businessOf(caller));
  const amendment = changeFor(call, id);
  const waiting = waitingOrders(call, order);
  // The page sends back what it got along with the facts. With no change and a debit note of 50
  // that is " 50"; if the note has meanwhile become one of 70, " 70" no longer matches and the yes
  // isn't taken for a sum that nobody has read.
  if (body.asked !== undefined && body.asked !== askedWith(call, id)) changed();
  // New orders come before a change, and a change before a debit note. The button text in the
  // document route follows the same order, so the two have to be altered together, or somebody
  // would agree to something other than what the button says.
  if (waiting.length) {
    checkAcceptance(world, waiting, businessOf(caller), consent);
    // One code covers the order and all its parts. It is filed under the order of the document,
    // even if only parts are waiting, since the code route sends it under that same id.
    takeCode(world, codeFor('Order Approved', order._id), caller.user.user_email.email, body.otp);
    for (const part of waiting) answer(call, part, 'confirmed');
  } else if (amendment) answerChange(call, order, amendment, 'Approved');
  else if (debitFor(call, id)) {
    // The debit is added before anything is recorded or told, so that a guarantee check that fails
    // leaves neither an event nor a message behind.
    addDebit(world, order);
    happened(world, order, side, 'debited');
    tellOther(call, order, side, { title: 'Debit note', done: 'has accepted the debit note of' });
  } else changed();
}
/**
 * Shared by the single consent and the bulk route, which do their checks and take the code
 * beforehand; nothing is checked here. The state is set first, so that the loan, the event and the
 * message all find the order already answered. A rejection skips the loan.
 */
function answer(call: Call, order: OrderRow, state: 'confirmed' | 'rejected'): void {
  const { world, caller } = call;
  const side = sideOf(order, businessOf(caller));
  const isYes = state === 'confirmed';
  order.state = state;
  if (isYes) offerLoan(world, order);
  happened(world, order, side, isYes ? 'accepted' : 'rejected');
  tellOther(call, order, side, { title: `Order ${numberOf(order)}`, done: isYes ? 'has accepted' : 'has rejected' });
}
/** The debit note of that number, if the caller is the buyer who has still to agree to it. */
function debitFor({ world, caller }: Call, id: unknown) {
  // Both ids are compared as text, so 12 and "12" are the same note. Once the note is no longer
  // 'Initialized' this finds nothing, and the callers treat it as nothing left to agree to.
  return documentsOf(world, businessOf(caller)).find(
    d => String(d.id) === String(id) && d.documentType === 'Invoice Debit Note' && d.documentStatus === 'Initialized',
  );
}
/** What is added to the invoice is owed like all that was ordered. */
function addDebit(world: World, order: OrderRow): void {
  // Needs an order that has a debit, which agreeTo makes sure of by looking for the note first.
  // Without one, taking its fields apart would throw.
  const { reason: itemName, amount } = order.debit!;
  const { quantity, unit: unitCode, currencyCode: currency } = order;
  // The lender stands in for this, too.
  if (isGuaranteed(order)) checkGuarantee(world, order.buyer, [{ grandTotal: amount, currencyCode: currency }]);
  // The amount is spread over the quantity of the order, so that this line reads like the others:
  // 50 on an order of 200 units becomes a rate of 0.25, and 200 × 0.25 is 50 again.
  const line = {
    itemSourceId: '',
    itemSourceType: CHARGE,
    itemName,
    quantity,
    unitCode,
    rate: amount / quantity,
    amount,
    amountWithTax: 0,
  };
  order.lines = [...linesOf(world, order), line];
  // Both amounts are in the currency of the order, so there is a single sum and the first entry is
  // the whole new total.
  order.grandTotal = sumsOf([order.grandTotal, amount].map(each => ({ amount: each, currency })))[0].amount;
  // Cleared once its reason and amount are in the new line. The loan comes after that, and so sees
  // the raised total.
  order.debit = undefined;
  offerLoan(world, order);
}
/** A change that the caller has still to answer. Unlike documents it goes by the number of its order. */
function changeFor({ world, caller }: Call, id: unknown): AmendmentRow | undefined {
  const order = orders(world).get(id);
  const amendment = order && openAmendment(world, order);
  // Each business has an answer of its own in the change. Whoever has answered already gets
  // undefined here, even while the change is still open for the other side.
  return amendment?.answers[businessOf(caller)] === 'Pending' ? amendment : undefined;
}
/**
 * An empty day falls back to the text as it came, and a missing value becomes an empty text, which
 * factsOf then drops.
 */
const dayText = (value: unknown): string => dayOf(value as string) || String(value ?? '');
/**
 * Only a value that starts like a full timestamp, such as "2030-05-01T00:00", is treated as a day.
 * A quantity of "500" or a plain word stays as it is.
 */
const proposed = (value: unknown): string => (/^\d{4}-\d\d-\d\dT/.test(String(value)) ? dayText(value) : String(value));

/** "IRR" reads like "INR" at first sight, and is worth next to nothing. */
function ownWorth(call: Call, { grandTotal, currencyCode }: OrderRow): string | undefined {
  // With a factor of 0.5, an order of 1,000 is worth about 500 in the caller's currency. If both
  // currencies are the same the result is undefined, and the row goes away.
  const own = ownCurrency(call);
  const amount = grandTotal * conversionFactor(currencyOf(call.world, currencyCode), own);
  return own.currency_code === currencyCode ? undefined : aboutText({ amount, currency: own.currency_code });
}

/** All that somebody has to know who agrees to an order: what, how much, with whom, by when, on which terms. */
function factsOf(call: Call, order: OrderRow): [label: string, value: string][] {
  const { world, caller } = call;
  const isBuyer = order.buyer === businessOf(caller);
  const money = (amount: number, short = false) => `${order.currencyCode}\u00a0${amountText(amount, order.currencyCode, { short })}`;
  // Before an order is agreed both sums count as 0, which also hides the rows on what is paid,
  // unconfirmed and left.
  const waiting = isAgreed(order) ? waitingOf(world, order, businessOf(caller)) : 0;
  const paid = isAgreed(order) ? paidOf(world, order) : 0;
  // Money on its way counts as if it had arrived: with 700 due and 200 unconfirmed, 500 is left.
  // If more is on its way than is due, this stops at 0 and doesn't go negative.
  const left = Math.max(0, toCoins(dueOf(world, order) - waiting, order.currencyCode));
  const changes = Object.entries(changeFor(call, call.body.orderId)?.proposedValue ?? {});
  // Rows appear in this order, and a row that doesn't apply has an empty or false value. noteFacts
  // cuts the list at the label 'Total', so that label and the place of the row matter: without it,
  // the cut would take off just the last row.
  const facts: [string, string | false | null | undefined][] = [
    ['Order', numberOf(order)],
    [isBuyer ? 'You buy from' : 'You sell to', organizations(world).need(isBuyer ? order.seller : order.buyer).organization_name],
    ...changes.map(([key, value]): [string, string] => [`New: ${areas['orders.ts'][`change-${key}`]?.[0] ?? key}`, proposed(value)]),
    ...linesOf(world, order).map(({ itemName, quantity, unitCode, rate, amount }): [string, string] => [
      itemName,
      `${amountText(quantity)} ${unitCode} × ${money(rate, true)}/${unitCode} = ${money(amount)}`,
    ]),
    ['Total', money(order.grandTotal)],
    ['Worth about', ownWorth(call, order)],
    ['Paid', paid > 0 && money(paid)],
    ['Not confirmed yet', waiting > 0 && money(waiting)],
    [isBuyer ? 'Still to pay' : 'Still to get', paid + waiting > 0 && money(left)],
    ['Payment due by', order.paymentDueDate && dayText(order.paymentDueDate)],
    ['Payment guarantee', isGuaranteed(order) && !isBuyer && 'If the buyer has not paid by then, the lender pays you.'],
    ...termsOf(order, dayText),
  ];
  // Drops what doesn't apply, such as 'Paid' when nothing has been paid and its value is false.
  return facts.filter((fact): fact is [string, string] => !!fact[1]);
}

/** A credit or debit note is about a sum of its own, and not about all that was ordered. */
function noteFacts(call: Call, order: OrderRow, facts: [string, string][]): [string, string][] {
  const { world, caller, body } = call;
  // A debit note that waits for the caller is found by its number. Any other note is found by its
  // order and the title of the page, so an ordinary order page usually finds none and keeps all
  // its facts.
  const note =
    debitFor(call, body.orderId) ?? documentsOf(world, businessOf(caller)).find(d => d.order === order && d.documentType === body.title);
  if (!note) return facts;
  const { documentType, docNumber, amount } = note;
  // Keeps what the note refers to and leaves out the sums and terms of the order. With two lines
  // and no change, 'Total' is at index 4, so the order, the partner and both lines stay.
  const about = facts.slice(
    0,
    facts.findIndex(([label]) => label === 'Total'),
  );
  const sum = sumText({ amount, currency: order.currencyCode });
  const isDebit = documentType === 'Invoice Debit Note';
  // The guarantee is mentioned only while the note still waits for this caller, because it tells
  // what a yes would lead to.
  const isLent = !!debitFor(call, body.orderId) && isGuaranteed(order);
  // Whoever says yes after the due day owes this to the lender from then on.
  const guarantee = isPast(world, order.paymentDueDate)
    ? 'The due date is over, so the lender pays this at once. You then owe it to the lender.'
    : 'If you have not paid this by the due date, the lender pays it. You then owe it to the lender.';
  return [
    [documentType, docNumber],
    // Whoever knows that sellers add to their invoices by debit notes would else pay what they get back.
    [isDebit ? order.debit?.reason || 'Amount' : 'Taken off the price', sum],
    ...(isLent ? [['Payment guarantee', guarantee] as [string, string]] : []),
    ...about,
  ];
}

/**
 * The text that the buyer reads and the name that is stored with the consent both come from this
 * one document.
 */
const CONSENT = SYSTEM_CONFIG['order-consent'] as ConsentDocument;
const certificate = `/dam/files/${SAMPLE_PDF}/certificate-of-origin.pdf`;

/** One document of an order, which tells what is agreed to and takes the consent. */
const documentPage = (title: string) =>
  open(({ world, origin }) =>
    partnerPage({
      title,
      body: `<ul id="facts"></ul><p id="loan" hidden></p><label id="loan-yes" class="tick" hidden><input type="checkbox"> I give consent to this payment guarantee</label>
<label id="code" hidden>The code that we sent to your phone<input inputmode="numeric" autocomplete="one-time-code" maxlength="4"></label>
<p class="wrong" role="alert"></p>`,
      script: `
const orderId = query.get('orderId') ?? JSON.parse(query.get('data') ?? '{}').orderId;
const part = id => document.getElementById(id);
const say = text => (document.querySelector('.wrong').textContent = text ?? 'The connection dropped. Please try again.');
const ask = async (path, more) => {
  say('');
  const answer = await call(path, { orderId, ...more }).catch(() => null);
  const said = await answer?.json();
  return answer?.ok ? said : void say(said?.message);
};
const about = await begin(() => call('/partner/transactions/document', { orderId, title: query.get('title') }));
const { facts = [], yes, asked, needsCode, loan, isAgreed, message } = await about.json();
if (!about.ok) say(message);
// Days are written as everywhere in the app.
const inOrder = ${String(inOrder)};
const codes = ${json(
        Object.fromEntries(
          countries(world)
            .all()
            .map(c => [c.country_name, c.country_code]),
        ),
      )};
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
for (const [label, value] of facts) {
  const row = document.createElement('li');
  row.append(
    Object.assign(document.createElement('span'), { textContent: label }),
    Object.assign(document.createElement('b'), { textContent: inWords(label, value) }),
  );
  part('facts').append(row);
}
const show = (id, text) => Object.assign(part(id), { hidden: false }, text && { textContent: text });
if (loan) {
  show('loan', loan);
  show('loan-yes');
}
// Whatever binds is asked for with a code, as everywhere else.
const agree = async () => {
  if (loan && !part('loan-yes').control.checked) return say('Please give consent to the payment guarantee first');
  if (needsCode && part('code').hidden) {
    if (!(await ask('/partner/transactions/code'))) return;
    show('code');
    return part('code').control.focus();
  }
  if (await ask('/partner/transactions/consent', { asked, otp: part('code').control.value, isLoanAgreed: !!loan })) tell({ close: true, isSubmit: true });
};
if (yes) button(yes, agree);
if (isAgreed) button('Open the certificate of origin', () => tell({ uploadedDocDownload: { res: ${JSON.stringify(origin + certificate)} } }), true);
button('Save this document', () => tell({ res: file('Order ' + orderId, 'order.txt') }), true);
button('Save the terms', () => tell({ fileBlob: file('Terms of order ' + orderId, 'terms.txt') }), true);
if (loan) button('To my loans', () => tell({ loanClose: true }), true);`,
    }),
  );

const area: Area = {
  'GET PARTNER/transactions/order-detail/sale': documentPage('Order'),
  'GET PARTNER/transactions/invoice-detail': documentPage('Invoice'),
  'POST PARTNER/transactions/document': call => {
    const order = ownOrder(call, call.body.orderId);
    const own = businessOf(call.caller);
    const waiting = waitingOrders(call, order);
    const debit = debitFor(call, call.body.orderId);
    const isOpen = changeFor(call, call.body.orderId);
    // What ships elsewhere may be all that is left to answer. Whatever the yes is for is read, and counts in its sum.
    const about = waiting.length ? waiting : [order];
    // Amounts are summed by currency: orders of 500 and 300 dollars and one of 200 euros read as
    // 800 dollars + 200 euros.
    const total = sumsOf(about.map(({ grandTotal: amount, currencyCode: currency }) => ({ amount, currency })))
      .map(sumText)
      .join(' + ');
    // If nothing waits, `yes` is undefined and the page shows no button to agree. The loan text is
    // sent only to a buyer whose waiting order asks for a guarantee, and its presence makes the
    // page insist on the tick.
    return {
      facts: noteFacts(
        call,
        order,
        about.flatMap(each => factsOf(call, each)),
      ),
      yes: waiting.length
        ? `Accept the order for ${total}`
        : isOpen
          ? 'Accept'
          : debit && `Accept ${sumText({ amount: debit.amount, currency: order.currencyCode })}`,
      asked: askedWith(call, call.body.orderId),
      needsCode: waiting.length > 0,
      // Nothing has been shipped before.
      isAgreed: !waiting.length,
      loan: waiting.some(o => o.requestPaymentGuarentee && o.buyer === own) ? CONSENT.docscript : undefined,
    };
  },
  'POST PARTNER/transactions/code': call => {
    const order = ownOrder(call, call.body.orderId);
    checkPhone(call);
    // The purpose, the order id and the e-mail address have to be the same as where agreeTo takes
    // the code, or the code wouldn't be found there.
    sendCode(call.world, codeFor('Order Approved', order._id), call.caller.user.user_email.email);
    return {};
  },
  'POST PARTNER/transactions/consent': call => {
    const { orderId, isLoanAgreed } = call.body;
    // Without the tick no consent is passed on, and checkAcceptance gets undefined to decide on.
    agreeTo(call, orderId, isLoanAgreed ? { document_name: CONSENT.docname, approval_status: 'Approved' } : undefined);
    return {};
  },
  'POST OMS/order/bulk-approvals': call => {
    const { world, caller, body } = call;
    // The id of the document lies deeper than that of its order: { orderId: 7, payload: { input: {
    // id: 9 } } } becomes { orderId: 7, id: 9 }.
    const asked = recordsSent(body.orders).map(({ orderId, payload }) => ({ orderId, id: recordSent(recordSent(payload)['input'])['id'] }));
    // An empty list has to stop here, since the code is looked up below by the first entry.
    if (!asked.length) refuse('Not all of these orders still wait for your answer');
    const waiting = documentsOf(world, businessOf(caller)).filter(d => d.documentStatus === 'Initialized');
    const found = asked.map(({ orderId, id }) => {
      const document = waiting.find(d => String(d.id) === String(id) && d.order._id === String(orderId));
      // A debit note can be 'Initialized' too, while its order has long been running, so the order
      // itself must still be 'created'. One entry that fails refuses the whole list before any
      // order is answered.
      return document?.order.state === 'created' ? document.order : refuse('Not all of these orders still wait for your answer');
    });
    // An order that was sent twice is answered once, or it would get two events and the other side
    // two messages.
    const answered = [...new Set(found)];
    if (body.action === 'Accepted') {
      // A loan needs a consent of its own, which nobody gives for several orders at once.
      checkAcceptance(world, answered, businessOf(caller));
      // One code stands for the whole list and is filed under the first order as it was sent, so
      // the order of the entries matters. A rejection binds nobody and takes no code.
      takeCode(world, codeFor('Order Approved', asked[0].orderId), caller.user.user_email.email, body.otp);
      for (const order of answered) answer(call, order, 'confirmed');
    } else if (body.action === 'Rejected') for (const order of answered) answer(call, order, 'rejected');
    else refuse('Orders can be accepted or rejected here');
    return { message: 'Done' };
  },

  'GET OMS/order/amendment/organization': ({ world, caller }) => {
    // Looks at the caller's own answer, so orders of others, orders without an open change and
    // changes already answered all fall out.
    const own = orders(world).filter(o => openAmendment(world, o)?.answers[businessOf(caller)] === 'Pending');
    return {
      data: own.map(order => ({
        Order: {
          orderCategory: order.orderCategory,
          documentStatus: 'Confirmed',
          orderId: Number(order._id),
          parentOrderId: order.parentOrderId ?? null,
          docNumber: numberOf(order),
          customerDetails: { customerOrganizationId: order.buyer },
          customerOrganizationName: organizations(world).need(order.buyer).organization_name,
          vendorOrganizationName: organizations(world).need(order.seller).organization_name,
        },
      })),
    };
  },
};
export default area;
