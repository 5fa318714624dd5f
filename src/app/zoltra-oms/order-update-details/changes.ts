import { fullDay } from '@app/core/dates';
import { amountText, sumText } from '@app/core/money';
import { translate } from '@app/core/words';

type Values = Record<string, unknown>;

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

const SHIPMENT = [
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
const ADDITIONAL = ['consigneeName', 'BLType', 'BLIssueType', 'AWBIssueType', 'BLCount', 'cargoType', 'cargoValue', 'paymentDueDate'];
const FREIGHT = ['airline', 'carrier', 'carrierType', 'directVessel'];

/** An emptied field or a nought is no proposal, except whether a vessel goes straight there. */
const isProposed = (values: Values, field: string): boolean =>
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
export function groupsOf(previousValue: Values, proposedValue: Values, currency?: string): ChangeGroup[] {
  const category = previousValue['orderCategory'];
  const group = (name: ChangeGroup['name'], fields: string[]): ChangeGroup => ({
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
    group('shipment-details', [...SHIPMENT, ...(category === 'LT Order' ? ['cargoReadyDate', 'paymentDueDate'] : [])]),
    group('additional-details', [...ADDITIONAL, ...(category === 'FF Order' ? ['cargoReadyDate'] : [])]),
    group('freight-information', FREIGHT),
  ];
}
