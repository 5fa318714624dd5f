/**
 * The members of `now` that differ from `before`, or from one of several. A draft that holds only these shows current data in all other
 * fields.
 *
 *   this.before = this.body;                             // once the record has filled the form
 *   this.draft.save(changesOf(this.body, this.before));
 */
export function changesOf<T extends object>(now: T, ...before: object[]): Partial<T> {
  const isOther = ([name, value]: [string, unknown]) =>
    before.some(known => JSON.stringify(value) !== JSON.stringify((known as Record<string, unknown>)[name]));
  return Object.fromEntries(Object.entries(now).filter(isOther)) as Partial<T>;
}

/** The members that have a value. */
export function withoutNulls<T extends object>(record: T | null | undefined): Partial<T> {
  return Object.fromEntries(Object.entries(record ?? {}).filter(([, value]) => value !== null)) as Partial<T>;
}
