import { storage } from '@app/core/storage';
import type { DeliveryNoteRecord, OmsOtpRequest } from '@app/records/orders';

/** The request for the one-time code that confirms a delivery. `deliveredTo` is an e-mail address, although the code goes to a phone. */
export const deliveryOtpRequest = ({ Order }: DeliveryNoteRecord): OmsOtpRequest => ({
  otpChannel: 'Phone',
  deliveredTo: Order?.customerDetails.customerEmail ?? storage.text('sign_up'),
  actionType: 'Delivery',
  orderId: Order?.id,
});

/** The query for deliveries that the business has yet to confirm. */
export const pendingDeliveriesQuery = () =>
  ({ skip: 0, limit: 50, deliveryStatus: 'Pending', customerOrganizationId: storage.record('organization')?._id }) as const;
