import { type Row, table } from '../world';
import { PACKING_LIST_PDF, SAMPLE_PDF } from './files';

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
