/** By how many milliseconds the clock of this phone is ahead. */
let ahead = 0;

/** The platform's own time stands on each of its answers. Some don't let the app read it. */
export function hearTime(date: string | null): void {
  const at = Date.parse(date ?? '');
  if (at) ahead = Date.now() - at;
}
/**
 * What time it is for the platform. The date of a phone may be wrong by days, and what was done yesterday would seem long known to its
 * user.
 */
export const platformNow = (): number => Date.now() - ahead;
