import { fullDay } from '@app/core/dates';
import { amountText, sumText } from '@app/core/money';
import { translate } from '@app/core/words';
import type { OrderValues } from '@app/records/orders';

type Field = keyof OrderValues;

/** One thing that a change of an order is about: as it stands, and as it is proposed. */
export interface Change {
  label: string;
  before: string;
  after: string;
}
export interface ChangeGroup {
  name: 'shipment-details' | 'additional-details' | 'freight-information';
  changes: Change[];
}

const SHIPMENT: Field[] = [
  'placeOfDischarge',
  'departureDate',
  'shipmentExpectedArrivalDate',
  'shipmentIncoTermsName',
  'paymentTerms',
  'packagesCount',
  'stuffingType',
  'truckType',
  'truckCount',
  'additionalStopsLocation',
];
const ADDITIONAL: Field[] = [
  'consigneeName',
  'BLType',
  'BLIssueType',
  'AWBIssueType',
  'BLCount',
  'cargoType',
  'cargoValue',
  'paymentDueDate',
];
const FREIGHT: Field[] = ['airline', 'carrier', 'carrierType', 'directVessel'];

/** An emptied field or a nought is no proposal, except whether a vessel goes straight there. */
const isProposed = (values: OrderValues, field: Field): boolean =>
  field === 'directVessel' ? typeof values[field] === 'boolean' : !!values[field];

/** A value as it is read: a day, an amount, a yes. */
export function textOf(field: string, value: unknown, currency?: string): string {
  if (typeof value === 'boolean') return translate(value ? 'yes' : 'no');
  if (value === undefined || value === null || value === '') return '';
  if (/Date$/.test(field)) return fullDay(value as string);
  if (typeof value === 'number' && field === 'cargoValue' && currency) return sumText({ amount: value, currency });
  if (typeof value === 'number') return amountText(value);
  if (Array.isArray(value)) return value.map(entry => textOf(field, entry)).join(', ');
  if (typeof value === 'object')
    return Object.values(value)
      .filter(v => typeof v === 'string')
      .join(', ');
  // Kinds of papers and cargo are words that the platform knows, all else is somebody's own.
  return /Type$/.test(field) ? translate(String(value)) : String(value);
}

/** What a change is about, in up to three groups. Where some fields belong depends on the kind of transport. */
export function groupsOf(previousValue: OrderValues, proposedValue: OrderValues, currency?: string): ChangeGroup[] {
  const category = previousValue.orderCategory;
  const group = (name: ChangeGroup['name'], fields: Field[]): ChangeGroup => ({
    name,
    changes: fields
      .filter(field => isProposed(proposedValue, field))
      .map(field => ({
        label: translate('change-' + field),
        before: textOf(field, previousValue[field], currency),
        after: textOf(field, proposedValue[field], currency),
      })),
  });
  return [
    group('shipment-details', category === 'LT Order' ? [...SHIPMENT, 'cargoReadyDate', 'paymentDueDate'] : SHIPMENT),
    group('additional-details', category === 'FF Order' ? [...ADDITIONAL, 'cargoReadyDate'] : ADDITIONAL),
    group('freight-information', FREIGHT),
  ];
}
