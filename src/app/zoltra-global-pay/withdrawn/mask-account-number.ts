import { lastFour } from '@app/core/numbers';

/** Replaces all digits of an account number except those in the last four characters. Letters stay. */
export const maskAccountNumber = (number: string | number | null | undefined): string => {
  const end = lastFour(number);
  return (
    String(number ?? '')
      .slice(0, -4)
      .replace(/\d/g, '*') + end
  );
};
