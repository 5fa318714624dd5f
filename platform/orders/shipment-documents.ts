import { type Row, table } from '../world';
import type { OrderRow } from './orders';

/** A paper that travels with the goods. Drafts wait for whoever has to agree to them. */
export interface ShipmentDocumentRow extends Row {
  order: string;
  documentType: string;
  documentStatus: 'Pending' | 'Accepted';
  file: string;
  userVisibility: boolean;
}

export const shipmentDocuments = table<ShipmentDocumentRow>('shipment-document', 98);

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
export const addedPapers = table<AddedPaperRow>('order-document', 96);
export const papersAddedTo = (order: OrderRow): AddedPaperRow[] => addedPapers.filter(p => p.order === order._id);
/** Its carrier writes the bill of lading once the goods are on board. */
export const hasLeft = (order: OrderRow): boolean => papersAddedTo(order).some(({ documentType }) => documentType === 'Bill of lading');
