import { INDIA, MALAYSIA } from '@app/core/ids';
import { table } from '../world';

/** The key for all countries without legal types of their own. */
export const OTHER_COUNTRIES = '';

interface LegalTypeRow {
  _id: string;
  country: string;
  legal_type_key: string;
  legal_type_name: string;
  /** Whether the partners or directors of the business must be named. */
  is_partner: boolean;
  minDirectorsCount: number;
  maxDirectorsCount: number;
}

const TYPES: [country: string, key: string, name: string, min: number, max: number][] = [
  [INDIA, 'private-limited', 'Private limited company', 2, 4],
  [INDIA, 'partnership', 'Partnership', 2, 6],
  [INDIA, 'proprietorship', 'Proprietorship', 1, 1],
  [MALAYSIA, 'sdn-bhd', 'Sdn Bhd', 1, 5],
  [MALAYSIA, 'perkongsian', 'Partnership', 2, 6],
  [MALAYSIA, 'milikan-tunggal', 'Proprietorship', 1, 1],
  [OTHER_COUNTRIES, 'limited-company', 'Limited company (GmbH, LLC, Ltd)', 1, 5],
  [OTHER_COUNTRIES, 'stock-company', 'Stock company (AG, PLC, Inc.)', 1, 5],
  [OTHER_COUNTRIES, 'general-partnership', 'Partnership', 2, 6],
  [OTHER_COUNTRIES, 'sole-trader', 'Sole trader', 1, 1],
];

export const legalTypes = table<LegalTypeRow>('legal-type', 40, () =>
  TYPES.map(([country, legal_type_key, legal_type_name, minDirectorsCount, maxDirectorsCount]) => ({
    country,
    legal_type_key,
    legal_type_name,
    is_partner: maxDirectorsCount > 1,
    minDirectorsCount,
    maxDirectorsCount,
  })),
);

export const legalTypeOf = (key: string): LegalTypeRow => legalTypes.named('legal_type_key', key);
