import type { Sum } from './money';
import type { Overlays } from './overlays';
import { translate } from './words';

/**
 * Tells the user about an earlier payment whose confirmation was lost. Without this they would take it for the new payment,
 * which hasn't been made.
 */
export const showEarlierPayment = (overlays: Overlays, sum: Sum, isConfirmed = true): Promise<boolean> =>
  overlays.ask({
    title: translate(isConfirmed ? 'earlier-payment-arrived' : 'earlier-payment-being-confirmed'),
    text: translate('earlier-payment-arrived-text'),
    sums: [sum],
    yes: translate('okay'),
  });
