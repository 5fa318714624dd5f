/** An entry that can be chosen, identified by its id. */
export interface Identified {
  _id: string | number;
}

export const isChosen = (chosen: readonly Identified[], row: Identified): boolean => chosen.some(c => c._id === row._id);

/** The selection after a tap on `row`: without the row if it was selected, otherwise with the row at the end. */
export const toggled = <T extends Identified>(chosen: readonly T[], row: T): T[] =>
  isChosen(chosen, row) ? chosen.filter(c => c._id !== row._id) : [...chosen, row];
