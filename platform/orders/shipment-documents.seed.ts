import { PACKING_LIST_PDF, SAMPLE_PDF } from '../files';
import { closedRiceOrder, freightOrder, riceOrder } from './sample-orders';
import { type ShipmentDocumentRow, shipmentDocuments } from './shipment-documents';

const DRAFTS: Record<string, [type: string, status: ShipmentDocumentRow['documentStatus']][]> = {
  [riceOrder.id]: [
    ['Bill of lading draft', 'Pending'],
    ['Packing list draft', 'Accepted'],
    ['Certificate of origin draft', 'Pending'],
    ['Commercial invoice draft', 'Accepted'],
  ],
  [freightOrder.id]: [['Bill of lading draft', 'Pending']],
  [closedRiceOrder.id]: [['Packing list draft', 'Accepted']],
};

shipmentDocuments.seed(() =>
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
