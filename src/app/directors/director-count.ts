import { latinDigits } from '@app/core/numbers';
import type { LegalType } from '@app/records/lists';

/** What the field shows for what was typed: the number with which it begins, within what the legal type allows. */
export function directorCount(typed: string, type?: LegalType): string {
  const [digits] = /^\d+/.exec(latinDigits(typed).replace(/[^A-Za-z0-9]/g, '')) ?? [];
  if (!digits) return '';
  const { minDirectorsCount: min = 0, maxDirectorsCount: max = Infinity } = type ?? {};
  return String(Math.min(Math.max(Number(digits), min), max));
}
