import { fullDay } from '@app/core/dates';
import { amountText, sumText } from '@app/core/money';
import { translate } from '@app/core/words';
import type { OrderValues } from '@app/records/orders';

type Field = keyof OrderValues;

/** One value of an order that is to change: the current one and the proposed one. */
interface Change {
  label: string;
  before: string;
  after: string;
}
interface ChangeGroup {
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

/** Empty values and zeros aren't proposals, except for `directVessel`, where false has a meaning. */
const isProposed = (values: OrderValues, field: Field): boolean =>
  field === 'directVessel' ? typeof values[field] === 'boolean' : !!values[field];

/** A value as it is displayed: a date, an amount, "Yes". */
export function orderValueText(field: string, value: unknown, currency?: string): string {
  if (typeof value === 'boolean') return translate(value ? 'yes' : 'no');
  if (value === undefined || value === null || value === '') return '';
  if (/Date$/.test(field)) return fullDay(value as string);
  if (typeof value === 'number' && field === 'cargoValue' && currency) return sumText({ amount: value, currency });
  if (typeof value === 'number') return amountText(value);
  if (Array.isArray(value)) return value.map(entry => orderValueText(field, entry)).join(', ');
  if (typeof value === 'object')
    return Object.values(value)
      .filter(v => typeof v === 'string')
      .join(', ');
  // The types of documents and cargo are terms of the platform and have translations. All other text was typed by users.
  return /Type$/.test(field) ? translate(String(value)) : String(value);
}

/** The proposed changes, in up to three groups. Where some fields belong depends on the carrier: a truck (LT) or a forwarder (FF). */
export function changeGroups(previousValue: OrderValues, proposedValue: OrderValues, currency?: string): ChangeGroup[] {
  const category = previousValue.orderCategory;
  const group = (name: ChangeGroup['name'], fields: Field[]): ChangeGroup => ({
    name,
    changes: fields
      .filter(field => isProposed(proposedValue, field))
      .map(field => ({
        label: translate('change-' + field),
        before: orderValueText(field, previousValue[field], currency),
        after: orderValueText(field, proposedValue[field], currency),
      })),
  });
  return [
    group('shipment-details', category === 'LT Order' ? [...SHIPMENT, 'cargoReadyDate', 'paymentDueDate'] : SHIPMENT),
    group('additional-details', category === 'FF Order' ? [...ADDITIONAL, 'cargoReadyDate'] : ADDITIONAL),
    group('freight-information', FREIGHT),
  ];
}
