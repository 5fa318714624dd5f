import { translate } from '@app/core/words';

const UNITS: [size: number, letter: string][] = [
  [1e18, 'E'],
  [1e15, 'P'],
  [1e12, 'T'],
  [1e9, 'G'],
  [1e6, 'M'],
  [1e3, 'k'],
];

/** 1500 as "1.5k". */
export function nFormatter(value: number | null | undefined): string {
  const number = value || 0;
  const [size, letter] = UNITS.find(([s]) => number >= s) ?? [1, ''];
  return (number / size).toFixed(1).replace(/\.0$/, '') + letter;
}

/** The time left until a date: "D" as "26 h 03 m 04 s", "T" as "1:02:03:04". Zero for past or invalid dates. */
export function getRunning(date: string | number | Date | null | undefined, format: 'D' | 'T'): string {
  const left = Math.floor((new Date(date ?? 0).getTime() - Date.now()) / 1000);
  const inWords = (hours: number | string, minutes: string, seconds: string) =>
    translate('{hours} h {minutes} m {seconds} s', { hours, minutes, seconds });
  if (!(left >= 0)) return format === 'D' ? inWords('00', '00', '00') : '00:00:00:00';
  const two = (n: number) => String(n % 60).padStart(2, '0');
  const [hours, minutes, seconds] = [Math.floor(left / 3600), two(Math.floor(left / 60)), two(left)];
  return format === 'D' ? inWords(hours, minutes, seconds) : `${Math.floor(hours / 24)}:${two(hours % 24)}:${minutes}:${seconds}`;
}

export const byteToKb = (bytes: number): number => bytes / 1024;

const CONSENT: Record<string, string> = {
  SUCCESS: 'Success',
  FAILED: 'Failed',
  CONSENT_PENDING: 'Consent Pending',
  IN_PROGRESS: 'Inprogress',
  AUTHORISED: 'Authorised',
};
export const loanConsentStatus = (status: string | null | undefined): string => CONSENT[status ?? ''] ?? '-';

/** Delays a function until it hasn't been called for `delay` milliseconds, then runs it with the last value. */
export function debounce<T>(run: (last: T) => void, delay: number): (value: T) => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  return value => {
    clearTimeout(timer);
    timer = setTimeout(() => run(value), delay);
  };
}
