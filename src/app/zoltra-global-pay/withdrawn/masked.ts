/** An account number of which only the last four characters can be read; letters before them stay. */
export const masked = (number = ''): string => number.slice(0, -4).replace(/\d/g, '*') + number.slice(-4);
