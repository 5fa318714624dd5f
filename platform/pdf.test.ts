import { getDocument, OPS } from 'pdfjs-dist/legacy/build/pdf.mjs';
import { expect, it } from 'vitest';
import { orderPdf } from './orders/order-pdf';
import { type OrderRow, orders, type OrderState } from './orders/orders';
import { cashewOrder, onionOrder, pepperOrder } from './orders/sample-orders';
import { pdf } from './pdf';
import { world } from './world';

it('writes an order with many goods on several pages, with all accents and within the margins', async () => {
  world.begin();
  const order = orders.need(cashewOrder.id);
  const names = Array.from({ length: 90 }, (_, i) => `Hạt điều, Şırnak fıstığı, żółty groch №${i + 1}`);
  const line = { itemSourceId: '', itemSourceType: 'Product', quantity: 1, unitCode: 'MT', rate: 7.5, amount: 7.5, amountWithTax: 0 };
  order.lines = [...names, 'W'.repeat(60)].map(itemName => ({ ...line, itemName }));
  order.form = { order_details: { payment_terms: `${'Whoever buys pays. '.repeat(400)}Storage, too.` } };

  const file = await getDocument({ data: new Uint8Array(orderPdf(order)), verbosity: 0 }).promise;
  const pages: string[] = [];
  for (let n = 1; n <= file.numPages; n++) {
    const { items } = await (await file.getPage(n)).getTextContent();
    const written = items.flatMap(item => ('str' in item && item.str.trim() ? [item] : []));
    expect(Math.max(...written.map(({ transform, width }) => transform[4] + width))).toBeLessThan(546);
    // The page number, the lowest text, is about 40 points above the edge.
    expect(Math.min(...written.map(({ transform }) => transform[5]))).toBeGreaterThan(39);
    pages.push(written.map(({ str }) => str).join(' '));
  }
  expect(pages.length).toBeGreaterThan(3);
  const text = pages.join(' ');
  expect(text).toContain('Trà Lĩnh Kernel Co., Ltd');
  for (const n of [1, 45, 90]) expect(text).toContain(`Hạt điều, Şırnak fıstığı, żółty groch №${n}`);
  // A reader who has only one of the pages must know what the figures mean.
  expect(pages.filter(page => page.includes('groch')).every(page => page.includes('Quantity'))).toBe(true);
  expect(text).toContain('Still to pay');
  expect(text).toContain('Storage, too.');
});

it.each([
  // The short i is drawn before the letter that it follows, and n becomes a half letter that joins the d.
  ['Hindi with letters that join', 'हिन्दी', ['ि', 'ह', 'न्', 'द', 'ी']],
  ['Arabic words from right to left', 'من هو', ['و', 'ه', ' ', 'ن', 'م']],
])('writes %s', async (_, text, order) => {
  const file = await getDocument({ data: new Uint8Array(pdf([text])), verbosity: 0 }).promise;
  const { fnArray, argsArray } = await (await file.getPage(1)).getOperatorList();
  const drawn: (number | { unicode: string })[] = argsArray[fnArray.indexOf(OPS.showText)][0];
  const glyphs = drawn.flatMap(glyph => (typeof glyph === 'number' ? [] : [glyph.unicode]));
  expect(glyphs).toEqual(order);
});

/** The text of a sample order's PDF, with the order in this state. */
function textInState(state: OrderState): Promise<string> {
  world.begin();
  // Older records store a day as midnight where the user chose it: here 20 January in Malaysia.
  return textOf(Object.assign(orders.need(cashewOrder.id), { state, paymentDueDate: '2027-01-19T16:00:00.000Z' }));
}
/** The text on the first page of an order's PDF. The order gets one line of goods, with small figures. */
async function textOf(order: OrderRow): Promise<string> {
  const line = {
    itemSourceId: '',
    itemSourceType: 'Product',
    quantity: 12.375,
    unitCode: 'MT',
    rate: 0.1255,
    amount: 1.55,
    amountWithTax: 0,
  };
  order.lines = [{ ...line, itemName: 'हल्दी' }];
  const file = await getDocument({ data: new Uint8Array(orderPdf(order)), verbosity: 0 }).promise;
  const { items } = await (await file.getPage(1)).getTextContent();
  return items.map(item => ('str' in item ? item.str : '')).join(' ');
}
it('writes figures in full, and days as they were chosen', async () => {
  const text = await textInState('confirmed');
  for (const part of ['12.375 MT', '0.1255', '20th Jan, 2027', 'Still to pay']) expect(text).toContain(part);
});
it.each(['withdrawn', 'rejected'] as const)('marks an order that was %s, and asks for no payment', async state => {
  const text = await textInState(state);
  expect(text).toContain(state.toUpperCase());
  expect(text).not.toContain('Still to pay');
});

it('subtracts payments that the seller has not confirmed yet', async () => {
  world.begin();
  const text = await textOf(orders.need(onionOrder.id));
  for (const sum of ['Not confirmed yet INR 1,00,000.00', 'Still to pay INR 3,20,000.00']) expect(text.replace(/\s+/g, ' ')).toContain(sum);
});
it('shows the seller’s bank account', async () => {
  world.begin();
  expect(await textOf(orders.need(pepperOrder.id))).toContain('VTBK0000455, 33180077120946');
});
