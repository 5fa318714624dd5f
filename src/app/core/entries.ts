/** What stands in a list of a record. Services leave out a whole list, or send one with an entry that is empty. */
export const entriesOf = <T>(list: readonly (T | null | undefined)[] | null | undefined): T[] =>
  (list ?? []).filter(entry => entry !== null && entry !== undefined) as T[];
