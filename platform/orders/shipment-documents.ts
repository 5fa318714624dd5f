import { PACKING_LIST_PDF, SAMPLE_PDF } from '../files';
import { type Row, table } from '../world';
import type { OrderRow } from './orders';

/** A paper that travels with the goods. Drafts wait for whoever has to agree to them. */
interface ShipmentDocumentRow extends Row {
  order: string;
  documentType: string;
  documentStatus: 'Pending' | 'Accepted';
  file: string;
  userVisibility: boolean;
}

const DRAFTS: Record<string, [type: string, status: ShipmentDocumentRow['documentStatus']][]> = {
  5006: [
    ['Bill of lading draft', 'Pending'],
    ['Packing list draft', 'Accepted'],
    ['Certificate of origin draft', 'Pending'],
    ['Commercial invoice draft', 'Accepted'],
  ],
  5014: [['Bill of lading draft', 'Pending']],
  5016: [['Packing list draft', 'Accepted']],
};

export const shipmentDocuments = table<ShipmentDocumentRow>('shipment-document', 98, () =>
  Object.entries(DRAFTS).flatMap(([order, drafts]) =>
    drafts.map(([documentType, documentStatus], i) => ({
      _id: `${order}${i + 1}`,
      order,
      documentType,
      documentStatus,
      file: documentType.startsWith('Packing') ? PACKING_LIST_PDF : SAMPLE_PDF,
      userVisibility: true,
    })),
  ),
);

/** What a side has added to its order. */
interface AddedPaperRow extends Row {
  order: string;
  /** The business that has added it. */
  by: string;
  documentType: string;
  mediaUrl: string;
  mediaId: string;
  visibility: 'Public';
  status: string;
}
export const addedPapers = table<AddedPaperRow>('order-document', 96, () => []);
export const papersAddedTo = (order: OrderRow): AddedPaperRow[] => addedPapers.filter(p => p.order === order._id);
/** Its carrier writes the bill of lading once the goods are on board. */
export const hasLeft = (order: OrderRow): boolean => papersAddedTo(order).some(({ documentType }) => documentType === 'Bill of lading');
