import type { Overlays } from './overlays';
import { translate } from './words';

/**
 * Whoever wanted to pay just now, and is shown what went out before without their hearing of it, must not take it for this
 * payment: they may have known of that one, and mean the next.
 */
export const tellEarlierPayment = (overlays: Overlays): Promise<boolean> =>
  overlays.ask({
    title: translate('earlier-payment-arrived'),
    text: translate('earlier-payment-arrived-text'),
    yes: translate('okay'),
  });
