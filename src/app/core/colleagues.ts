/** A record that was chosen is the same, whatever else is said of it by now. */
const identity = (_: string, value: unknown): unknown => (value as { _id?: string } | null)?._id ?? value;
const isSame = (one: unknown, other: unknown): boolean => JSON.stringify(one ?? null, identity) === JSON.stringify(other ?? null, identity);

/**
 * A form sends all of its fields. Whoever has it open while a colleague saves the same record would quietly take back what that
 * one has changed, be it the number of the account on which the business is paid. So right before it saves, a form asks for the
 * record again:
 *
 *   this.before = this.form.getRawValue();                            // once it is filled
 *   const news = newsFor(this.form.getRawValue(), this.before, now);  // `now`: how it would be filled today
 *   this.before = now;
 *   if (news) …                                                       // take them over, say so, and let the user save again
 *
 * What the user has changed themselves is theirs to decide, and isn't among the news. Nothing where nobody has changed anything.
 */
export function newsFor<T extends object>(typed: T, before: T, now: T): Partial<T> | undefined {
  const names = Object.keys(now) as (keyof T)[];
  const changed = names.filter(name => !isSame(now[name], before[name]) && !isSame(now[name], typed[name]));
  if (!changed.length) return undefined;
  const untouched = changed.filter(name => isSame(typed[name], before[name]));
  return Object.fromEntries(untouched.map(name => [name, now[name]])) as Partial<T>;
}
