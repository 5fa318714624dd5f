// The one-time codes with which users confirm what they do with an order.

import type { Area, Call } from '../endpoint';
import { readText } from '../read-input';
import { sendOrderCode } from './order-codes';

const area: Area = {
  'POST OMS/otp/create-otp': (call: Call<'omsOtpTrigger'>) => {
    sendOrderCode(call, readText(call.body.actionType), call.body.orderId);
    return { message: 'Sent' };
  },
};
export default area;
