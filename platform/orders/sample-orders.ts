/** The names of a sample order: those that the app shows, its ids in requests, and its pages. */
const sample = (orderId: number) => ({
  orderId,
  id: String(orderId),
  number: `ZG-${orderId}`,
  invoice: `INV-${orderId}`,
  purchaseId: `${orderId}1`,
  saleId: `${orderId}2`,
  debitNoteId: Number(`${orderId}4`),
  deliveryNoteId: Number(`${orderId}6`),
  purchasePage: `/oms/purchase-order/${orderId}1`,
  salePage: `/oms/sales-order/${orderId}2`,
});

export type SampleOrder = ReturnType<typeof sample>;

// Orders of Kaveri, Meena's business.

/** Qasr (Omar) has ordered turmeric from Kaveri. A change is proposed, and Kaveri wants to add a fuel surcharge. */
export const turmericOrder = sample(5001);
/** Qasr wants cumin, and Kaveri hasn't answered yet. */
export const cuminOrder = sample(5002);
/** Thirumalai offers Kaveri more chilli. */
export const newChilliOrder = sample(5003);
/** Kaveri has bought chilli, which has arrived. The delivery isn't confirmed yet. */
export const chilliOrder = sample(5004);
/** Selat Maju (Nurul) wanted turmeric, which Kaveri rejected. */
export const rejectedOrder = sample(5012);
/** A buyer in Hamburg has withdrawn this order of turmeric. */
export const withdrawnOrder = sample(5013);
/** Kaveri has booked a forwarder from Mumbai to Port Klang. */
export const freightOrder = sample(5014);
/** A truck for Kaveri, which was cancelled. */
export const cancelledTruckOrder = sample(5015);

// Orders of Palar, Divya's business.

/** Malabar (Anila) offers pepper, and a lender would guarantee the payment. */
export const newPepperOrder = sample(5005);
/** Rice from Deccan (Venkat), to be paid in two halves. */
export const riceOrder = sample(5006);
/** Onions from Deccan, partly paid. */
export const onionOrder = sample(5007);
/** Pepper from Malabar, whose payment is overdue. */
export const pepperOrder = sample(5008);
/** Oil from Thirumalai, whose payment a lender guarantees. */
export const oilOrder = sample(5009);
/** Cashews from Trà Lĩnh, which asks to close the order. */
export const cashewOrder = sample(5010);
/** The newest of many closed orders, which have the numbers after it. This one has a credit note. */
export const closedRiceOrder = sample(5016);

// Orders of other businesses.

/** Qasr has bought pepper from Malabar. */
export const closedPepperOrder = sample(5011);
/** Selat Maju wants a truck to Penang from Arus Teduh (Siew Ling). */
export const truckOrder = sample(5046);
