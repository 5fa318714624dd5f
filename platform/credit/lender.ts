import { storedDay, lenderDay } from '@app/core/days';
import { world } from '../world';

/** The lender on this platform: its name, and the id by which the app knows it. */
export const LENDER = 'Verdalis Capital';
export const LENDER_ID = 18;

/** The costs of a trade loan: interest in per cent, and a fixed fee; and the smallest amount that can be borrowed. */
export const LOAN_TERMS = { INR: { interest: 3, fee: 1500, minimum: 10000 }, USD: { interest: 4, fee: 40, minimum: 500 } };
/** The monthly late charge of every loan, in per cent of the overdue amount. */
export const MONTHLY_LATE_CHARGE = 2;

/** Whether a due day is over in India, where the lender is. Without a due day, nothing is late. */
export const isPast = (due: string | undefined): boolean => !!due && storedDay(due) < lenderDay(world.now());
