/** What a choice is told apart by. */
export interface Identified {
  _id: string | number;
}

export const has = (chosen: readonly Identified[], row: Identified): boolean => chosen.some(c => c._id === row._id);

/** The choice after a tap: without the row when it was chosen, else with it as the last. */
export const toggled = <T extends Identified>(chosen: readonly T[], row: T): T[] =>
  has(chosen, row) ? chosen.filter(c => c._id !== row._id) : [...chosen, row];
