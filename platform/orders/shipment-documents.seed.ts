import { PACKING_LIST_PDF, SAMPLE_PDF } from '../files';
import { type ShipmentDocumentRow, shipmentDocuments } from './shipment-documents';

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
