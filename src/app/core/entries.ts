/** What stands in a list of a record. Services leave out a whole list, or send one with an entry that is empty. */
export const entriesOf = <T>(list: readonly (T | null | undefined)[] | null | undefined): T[] =>
  (list ?? []).filter(entry => entry !== null && entry !== undefined) as T[];

/**
 * Takes the empty entries out of all lists of records in an answer, where one of them would take its whole list down. Lists
 * of plain values keep theirs: there the place of a value may count.
 */
export function withoutGaps<T>(answer: T): T {
  if (!answer || typeof answer !== 'object') return answer;
  if (Array.isArray(answer) && answer.includes(null) && answer.every(entry => typeof entry === 'object'))
    answer.splice(0, Infinity, ...entriesOf(answer));
  for (const inner of Object.values(answer)) withoutGaps(inner);
  return answer;
}
