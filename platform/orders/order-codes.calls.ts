// The one-time codes with which users confirm what they do with an order.

import type { Area, Call } from '../endpoint';
import { readText, UNREADABLE } from '../read-input';
import { refuse } from '../world';
import { sendOrderCode } from './order-codes';

const area: Area = {
  'POST OMS/otp/create-otp': (call: Call<'omsOtpTrigger'>) => {
    const { deliveredTo, actionType, orderId } = call.body;
    if (!deliveredTo) refuse(UNREADABLE);
    sendOrderCode(call, readText(actionType), orderId);
    return { message: 'Sent' };
  },
};
export default area;
