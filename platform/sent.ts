/** Reading what forms send: sometimes an id, sometimes the whole record, sometimes nothing. */
export const idOr = (sent: unknown): string | undefined => {
  const id = sent && typeof sent === 'object' ? (sent as { _id?: unknown })._id : sent;
  return id ? String(id) : undefined;
};
export const listOf = (sent: unknown): string[] => [sent ?? []].flat().flatMap(entry => idOr(entry) ?? []);

export const numberOr = (sent: unknown): number | undefined => {
  const number = sent === null || sent === '' ? NaN : Number(sent);
  return Number.isFinite(number) ? number : undefined;
};
export const isoDate = (sent: unknown): string => new Date(sent as string).toISOString();
export const dateOr = (sent: unknown): string | null => (sent && !Number.isNaN(Date.parse(String(sent))) ? isoDate(sent) : null);
