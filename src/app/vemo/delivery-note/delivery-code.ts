import type { DeliveryNoteRecord, OmsOtpRequest } from '@app/records/orders';

/** Sends the customer of a delivery the code that confirms it. */
export const deliveryCode = ({ Order }: DeliveryNoteRecord): OmsOtpRequest => ({
  otpChannel: 'Phone',
  deliveredTo: Order.customerDetails.customerEmail,
  actionType: 'Delivery',
  orderId: Order.id,
});
