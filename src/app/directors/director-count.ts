import { latinDigits } from '@app/core/numbers';
import type { LegalType } from '@app/records/lists';

/** Normalises the typed number of directors: its leading digits, within the limits of the legal type. */
export function directorCount(typed: string, type?: LegalType): string {
  const [digits] = /^\d+/.exec(latinDigits(typed).replace(/[^A-Za-z0-9]/g, '')) ?? [];
  if (!digits) return '';
  const { minDirectorsCount: min = 0, maxDirectorsCount: max = Infinity } = type ?? {};
  return String(Math.min(Math.max(Number(digits), min), max));
}
