import { PACKING_LIST_PDF, SAMPLE_PDF } from '../files';
import { type Row, table } from '../world';
import type { OrderRow } from './orders';

/** A document that travels with the goods. It is pending until a side of the order accepts it. */
export interface ShipmentDocumentRow extends Row {
  order: string;
  documentType: string;
  documentStatus: 'Pending' | 'Accepted';
  file: string;
  userVisibility: boolean;
}

export const shipmentDocuments = table<ShipmentDocumentRow>('shipment-document', 98);

/** A document that one side has added to an order. */
interface AddedDocumentRow extends Row {
  order: string;
  /** The business that added it. */
  by: string;
  documentType: string;
  mediaUrl: string;
  mediaId: string;
  visibility: 'Public';
  status: string;
}
export const addedDocuments = table<AddedDocumentRow>('order-document', 96);
export const addedDocumentsOf = (order: OrderRow): AddedDocumentRow[] => addedDocuments.filter(p => p.order === order._id);
/** The documents that the seller hands over with the goods. */
export const deliveryDocumentsOf = ({ hasInvoice }: OrderRow) =>
  hasInvoice
    ? [
        { documentType: 'Certificate of origin', file: SAMPLE_PDF, visibility: 'Private' },
        { documentType: 'Packing list', file: PACKING_LIST_PDF, visibility: 'Public' },
      ]
    : [];
/** Whether the goods have left: the carrier issues the bill of lading once they are on board. */
export const hasLeft = (order: OrderRow): boolean => addedDocumentsOf(order).some(({ documentType }) => documentType === 'Bill of lading');
