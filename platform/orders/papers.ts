import type { OrderDocument } from '@app/records/orders';
import { nameOf } from '../businesses/organizations';
import { businessOf } from '../callers';
import type { Call } from '../endpoint';
import { fileUrl, writeDocument } from '../files';
import { moneyText } from '../lists/currencies';
import { orderPdf } from './order-pdf';
import { isAgreed, isLogistics, orderNumberOf, type OrderRow } from './orders';
import { documentsOf } from './orders.view';
import { addedDocumentsOf, deliveryDocumentsOf } from './shipment-documents';

type TradeDocument = ReturnType<typeof documentsOf>[number];

/** A credit or debit note is about its own amount and not about the whole order. */
function noteLines({ order, documentType, docNumber, amount }: TradeDocument): string[] {
  // What the seller credits is a debit note only in the buyer's books.
  const isDebit = documentType === 'Invoice Debit Note';
  return [
    `${isDebit ? 'Debit note' : 'Credit note'} ${docNumber}`,
    `Order ${orderNumberOf(order)}`,
    `Seller: ${nameOf(order.seller)}`,
    `Buyer: ${nameOf(order.buyer)}`,
    `${isDebit ? order.debitNote?.reason : 'Taken off the price'}: ${moneyText(amount, order.currencyCode)}`,
  ];
}
const isOrder = ({ documentType }: TradeDocument): boolean => /^[PS]O$/.test(documentType);

/** The address of a trade document as a PDF that is named after its number. */
export function pdfOf(call: Call, document: TradeDocument): string {
  const { order, documentType, docNumber } = document;
  const invoice = isOrder(document) ? undefined : docNumber;
  return writeDocument(call, `${docNumber}.pdf`, documentType.includes('Note') ? noteLines(document) : () => orderPdf(order, invoice));
}

/** What comes with the goods, and what the two sides have added. */
export const suppliedPapersOf = (call: Call, order: OrderRow): OrderDocument[] => [
  ...(isAgreed(order) && !isLogistics(order) ? deliveryDocumentsOf(order) : []).map(({ documentType, file }) => ({
    documentType,
    mediaUrl: fileUrl(call, file),
  })),
  ...addedDocumentsOf(order),
];

/** All papers of an order: its invoice, its credit and debit notes, and the supplied ones. */
export function papersOf(call: Call, order: OrderRow): OrderDocument[] {
  const written = documentsOf(businessOf(call.caller)).filter(d => d.order === order && !isOrder(d));
  return [
    ...written.map(document => ({ documentType: document.documentType, mediaUrl: pdfOf(call, document) })),
    ...suppliedPapersOf(call, order),
  ];
}
