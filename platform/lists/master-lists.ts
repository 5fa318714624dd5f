import type { Choice } from '@app/records/lists';
import { table } from '../world';

/** Short lists that forms load as a whole, by the key that they request. */
const LISTS: Record<string, readonly string[]> = {
  trader_type: ['Importer', 'Exporter', 'Supplier', 'FF', 'CHA', 'Local transporter'],
  'annual-sales-revenue': [
    'Below USD 100,000',
    'USD 100,000 to 500,000',
    'USD 500,000 to 1 million',
    'USD 1 to 5 million',
    'USD 5 to 10 million',
    'Above USD 10 million',
  ],
  incoterm: ['FOB', 'CIF', 'CFR', 'EXW', 'DAP'],
  // These are containers, despite the key.
  unit: ['20 ft', '40 ft', '40 ft high cube', '20 ft reefer'],
  'order-type': ['One-time order', 'Repeat order', 'Trial order'],
  // Forms offer airports if the mode is exactly "Air".
  'mode-of-shipment': ['Sea', 'Air', 'Road', 'Rail'],
  'shipment-required-documents': [
    'Commercial invoice',
    'Packing list',
    'Bill of lading',
    'Certificate of origin',
    'Phytosanitary certificate',
    'Fumigation certificate',
    'Quality certificate',
    'Insurance certificate',
    'Others',
  ],
  industry: ['Agriculture', 'Food', 'Textiles', 'Metals', 'Chemicals', 'Machinery', 'Transport', 'Other'],
  'tax-treatment': ['Registered for tax', 'Not registered for tax', 'Abroad'],
  'order-document-consent': ['Bill of lading draft', 'Commercial invoice draft', 'Packing list draft', 'Certificate of origin draft'],
  'finance-request-domestic': ['Purchase order', 'Tax invoice'],
  'finance-request-international': ['Purchase order', 'Proforma invoice', 'Sales contract'],
};

interface ChoiceRow extends Choice {
  list: string;
}

export const choices = table<ChoiceRow>('choice', 38, () =>
  Object.entries(LISTS).flatMap(([list, names]) => names.map(category_name => ({ list, category_name }))),
);

/** The entry of a master list by its name: `choiceOf('incoterm', 'CIF')`. */
export function choiceOf(list: string, name: string): ChoiceRow {
  const found = choices.find(c => c.list === list && c.category_name === name);
  if (!found) throw new Error(`No ${name} in ${list}`);
  return found;
}

interface PaymentMode {
  _id: string;
  payment_mode_name: string;
  /** Whether the form for recording an order's payment offers it. */
  isForOrders: boolean;
}

export const paymentModes = table<PaymentMode>('payment-mode', 39, () => [
  ...['Bank transfer', 'Letter of credit', 'Documents against payment', 'UPI', 'Cheque', 'Cash'].map(payment_mode_name => ({
    payment_mode_name,
    isForOrders: payment_mode_name !== 'Documents against payment',
  })),
  { _id: '667c06defdeb1b31c4011b5e', payment_mode_name: 'Payment Gateway', isForOrders: false },
]);

/** The states of an order's documents. */
export const ORDER_STATES = ['Initialized', 'Accepted', 'Rejected', 'Withdrawn', 'Confirmed', 'Closed'].map((stateName, i) => ({
  stateName,
  stateKey: stateName.toLowerCase(),
  stateCode: i + 1,
}));
