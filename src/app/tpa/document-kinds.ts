/** The trade documents that have a list of their own, with its title. */
export const DOCUMENT_KINDS: { type: string; tittle: string }[] = [
  { type: 'SO,PO', tittle: 'my-orders' },
  { type: 'SO', tittle: 'Sale Order' },
  { type: 'Invoice', tittle: 'Invoice' },
  { type: 'Credit Note', tittle: 'Credit Note' },
  { type: 'PO', tittle: 'Purchase Order' },
  { type: 'Bill', tittle: 'Bill' },
  { type: 'Debit Note', tittle: 'Debit Note' },
];
