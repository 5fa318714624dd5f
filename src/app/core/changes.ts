/**
 * What of `now` differs from `before`. A form that changes a record sends only this, so that it takes nothing back that a
 * colleague has saved meanwhile. A draft keeps only this, and lies over the record as it is by then.
 *
 *   this.before = this.body;                                  // once the record has filled the form
 *   this.web.change(id, changesOf(this.body, this.before));
 */
export function changesOf<T extends object>(now: T, before: object): Partial<T> {
  const known = before as Record<string, unknown>;
  const isOther = ([name, value]: [string, unknown]) => JSON.stringify(value) !== JSON.stringify(known[name]);
  return Object.fromEntries(Object.entries(now).filter(isOther)) as Partial<T>;
}
