import { dayOf, lenderDay } from '@app/core/days';
import { world } from '../world';

/** Who lends here: its name, and the number by which the app knows it. */
export const LENDER = 'Verdalis Capital';
export const LENDER_ID = 18;

/** What a loan for a trade costs: per cent of it, and a fee for each. The price list and the papers say the same. */
export const TERMS = { INR: { interest: 3, fee: 1500, least: 10000 }, USD: { interest: 4, fee: 40, least: 500 } };
/** Per cent a month of what is late, of every loan. */
export const LATE = 2;

/** Whether a due day is over in India, where the lender is. Without a day nothing is late. */
export const isPast = (due: string | undefined): boolean => !!due && dayOf(due) < lenderDay(world.now());
