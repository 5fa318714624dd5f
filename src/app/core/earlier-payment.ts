import type { Sum } from './money';
import type { Overlays } from './overlays';
import { translate } from './words';

/**
 * Tells the user that an earlier payment, whose confirmation was lost, went through. Without this they would take it for the
 * new payment, which hasn't been made.
 */
export const showEarlierPayment = (overlays: Overlays, ...sums: Sum[]): Promise<boolean> =>
  overlays.ask({
    title: translate('earlier-payment-arrived'),
    text: translate('earlier-payment-arrived-text'),
    sums,
    yes: translate('okay'),
  });
