import { storage } from '@app/core/storage';
import type { DeliveryNoteRecord, OmsOtpRequest } from '@app/records/orders';

/** Sends the customer of a delivery the code that confirms it. */
export const deliveryCode = ({ Order }: DeliveryNoteRecord): OmsOtpRequest => ({
  otpChannel: 'Phone',
  deliveredTo: Order.customerDetails.customerEmail,
  actionType: 'Delivery',
  orderId: Order.id,
});

/** The deliveries that the business has still to confirm. */
export const waitingDeliveries = () =>
  ({ skip: 0, limit: 50, deliveryStatus: 'Pending', customerOrganizationId: storage.record('organization')?._id }) as const;
