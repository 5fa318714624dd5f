/** How many milliseconds until a new code may be asked for, after so many have gone to the same recipient. */
export const waitAfter = (sent: number): number => (sent > 10 ? 300_000 : sent > 5 ? 60_000 : 30_000);
