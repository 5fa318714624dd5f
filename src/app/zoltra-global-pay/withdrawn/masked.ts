import { lastFour } from '@app/core/numbers';

/** An account number of which only the last four characters can be read; letters before them stay. */
export const masked = (number: string | number | null | undefined): string => {
  const end = lastFour(number);
  return (
    String(number ?? '')
      .slice(0, -4)
      .replace(/\d/g, '*') + end
  );
};
