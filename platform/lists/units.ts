import type { Unit } from '@app/records/lists';
import { table } from '../world';

const UNITS: Record<string, string> = {
  MT: 'Metric ton',
  KG: 'Kilogram',
  QTL: 'Quintal',
  BAG: 'Bag',
  BOX: 'Box',
  PCS: 'Piece',
  LTR: 'Litre',
  DRUM: 'Drum',
  CBM: 'Cubic metre',
  BALE: 'Bale',
  ROLL: 'Roll',
  SET: 'Set',
};

export const units = table<Unit>('unit', 34, () =>
  Object.entries(UNITS).map(([unit_code, unit_description]) => ({ unit_code, unit_description })),
);

export const unitOf = (code: string): Unit => units.named('unit_code', code);
