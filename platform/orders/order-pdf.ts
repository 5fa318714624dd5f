import { amountText } from '@app/core/money';
import { organizations } from '../businesses/organizations';
import { countries } from '../lists/countries';
import { moneyText } from '../lists/currencies';
import { cities } from '../lists/places';
import { mainAccount } from '../money/bank-accounts';
import { payableAmountOf } from '../money/ledger';
import { unpaidAmountOf, paidAmountOf } from '../money/payments';
import { termsOf } from './order-terms';
import { isGuaranteed, orderNumberOf, type OrderRow, type OrderState } from './orders';
import { dateText, storedDayText, LEFT, RIGHT, Sheet } from '../pdf-sheet';

const LINE = 15;
/** A text of up to this many lines stays on one page; a longer one continues on the next. */
const MAX_LINES_TOGETHER = 12;

/** The two sides may be in different time zones, so the time names its own. */
const timeText = (at: string | undefined) => (at ? `${dateText(at)} (UTC)` : '');

/** The status of an order that isn't in force. */
const INACTIVE_STATUS: Partial<Record<OrderState, string>> = {
  created: 'Not accepted yet',
  rejected: 'REJECTED',
  withdrawn: 'WITHDRAWN',
  cancelled: 'CANCELLED',
};

/** The order, or its invoice, as a PDF: parties, goods, amounts, due day and terms. */
export function orderPdf(order: OrderRow, invoice?: string): Buffer {
  const sheet = new Sheet();
  const title = invoice ? `Invoice ${invoice}` : `Order ${orderNumberOf(order)}`;
  const money = (amount: number) => moneyText(amount, order.currencyCode);
  sheet.write(title, LEFT, { bold: true, size: 20 });
  sheet.write(timeText(order.createdAt), RIGHT, { right: true });
  sheet.y += 20;
  const inactiveStatus = INACTIVE_STATUS[order.state];
  if (inactiveStatus) sheet.write([inactiveStatus, timeText(order.steps.at(-1)?.at)].join(', '), LEFT, { bold: true, size: 12 });
  sheet.y += 20;

  const parties = (['buyer', 'seller'] as const).map(side => {
    const o = organizations.need(order[side]);
    const town = [o.organization_pin_code, cities.get(o.organization_city)?.city_name].filter(Boolean).join(' ');
    const country = countries.need(o.organization_country).country_name;
    const texts = [o.organization_name, o.organization_address_line1, o.organization_address_line2, town, country];
    return texts.filter(Boolean).flatMap((text, i) => sheet.wrap(text, 225, { bold: !i }).map(line => ({ line, bold: !i })));
  });
  parties.forEach((texts, i) => {
    const x = i ? 300 : LEFT;
    sheet.write(i ? 'Seller' : 'Buyer', x, { size: 8 });
    texts.forEach(({ line, bold }, n) => sheet.write(line, x, { bold, y: sheet.y + LINE * (n + 1) }));
  });
  sheet.y += LINE * (Math.max(...parties.map(p => p.length)) + 3);

  const head = () => {
    sheet.write('Goods', LEFT, { size: 8 });
    for (const [text, x] of [['Quantity', 330], ['Price', 430], ['Amount', RIGHT]] as const) sheet.write(text, x, { size: 8, right: true }); // prettier-ignore
    sheet.y += LINE;
    sheet.drawLine();
    sheet.y += 6;
  };
  head();
  for (const line of order.lines) {
    const names = sheet.wrap(line.itemName, 205);
    sheet.ensureSpace(LINE * Math.min(names.length, MAX_LINES_TOGETHER), head);
    sheet.write(`${amountText(line.quantity)} ${line.unitCode}`, 330, { right: true });
    sheet.write(`${amountText(line.rate, order.currencyCode, { short: true })}/${line.unitCode}`, 430, { right: true });
    sheet.write(amountText(line.amount, order.currencyCode), RIGHT, { right: true });
    for (const name of names) {
      sheet.ensureSpace(LINE, head);
      sheet.write(name, LEFT);
      sheet.y += LINE;
    }
    sheet.y += 5;
  }
  sheet.ensureSpace(LINE * 6);
  sheet.y += 6;
  sheet.drawLine();
  sheet.y += 6;
  const unpaid = unpaidAmountOf(order);
  // What was sent but isn't confirmed yet isn't to be paid again.
  const payable = payableAmountOf(order);
  const sums: [label: string, amount: number, bold: boolean][] = [
    ['Total', order.grandTotal, true],
    ['Paid', paidAmountOf(order), false],
    ...(unpaid > payable ? [['Not confirmed yet', unpaid - payable, true] as [string, number, boolean]] : []),
    ['Still to pay', payable, true],
  ];
  // Nothing is owed for an order that isn't in force.
  for (const [label, amount, bold] of inactiveStatus ? sums.slice(0, 1) : sums) {
    sheet.write(label, 330, { bold });
    sheet.write(money(amount), RIGHT, { right: true, bold });
    sheet.y += LINE;
  }
  sheet.y += LINE;

  const account = inactiveStatus ? undefined : mainAccount(order.seller);
  const moreOfAccount = account?.additionalInfo.lineItems.map(({ name, value }) => `${name} ${value}`) ?? [];
  const facts: [string, string][] = [
    ['Order', invoice ? orderNumberOf(order) : ''],
    ['Accepted on', timeText(order.steps.find(step => step.action === 'accepted')?.at)],
    ['Payment due by', storedDayText(order.paymentDueDate)],
    [
      'Pay to',
      account ? [account.accountHolderName, account.bankName, account.bankCode, account.accountNumber, ...moreOfAccount].join(', ') : '',
    ],
    ['Payment guarantee', isGuaranteed(order) ? 'Yes, by the lender of the buyer' : ''],
    ...termsOf(order, storedDayText),
  ];
  for (const [label, value] of facts) {
    if (!value) continue;
    const texts = sheet.wrap(value, 360);
    sheet.ensureSpace(LINE * Math.min(texts.length, MAX_LINES_TOGETHER));
    sheet.write(label, LEFT, { size: 8 });
    for (const text of texts) {
      sheet.ensureSpace(LINE);
      sheet.write(text, 180);
      sheet.y += LINE;
    }
    sheet.y += 4;
  }
  return sheet.finish(title);
}
