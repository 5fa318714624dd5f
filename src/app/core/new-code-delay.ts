/** The milliseconds until a new code can be requested, depending on how many this recipient has already been sent. */
export const newCodeDelay = (sent: number): number => (sent > 10 ? 300_000 : sent > 5 ? 60_000 : 30_000);
