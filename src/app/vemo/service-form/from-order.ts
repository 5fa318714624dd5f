import { localDay, storedDay } from '@app/core/dates';
import { fixRounding } from '@app/core/numbers';
import { storage } from '@app/core/storage';
import type { OmsOrderDetail, OrderParty } from '@app/records/orders';
import type { CustomerRecord } from '@app/records/services';
import { toPhoneValue } from '@app/ui/phone-value';
import { isGoods } from '@app/zoltra-oms/order-terms';
import { incotermCode, INCOTERMS } from './choices';
import { BUYER, changeSides, SELLER, type Side } from './deal-sides';
import type { StepGroup } from './service-request';

/** The fields of a request for a buyer from the list of customers. */
export const buyerFields = (customer: CustomerRecord) => ({
  importer_company_name_readonly: true,
  importer_registration_number: customer.user_registration_number ?? '',
  importer_country: customer.customer_country ?? '',
  importer_phone_number: toPhoneValue(customer.customer_primary_phone_number) ?? '',
  importer_email: customer.customer_email,
});

/** A request needs a quantity of at least 1, but an order doesn't, so less than a tonne is converted to kilograms. */
const toRequestQuantity = (quantity: number, unit: string | undefined) =>
  unit === 'MT' && quantity < 1 ? { unit: 'KG', quantity: fixRounding(quantity * 1000) } : { unit, quantity: fixRounding(quantity) };

/** The fields of a request for the goods and the shipping of an order. Missing values are left out, so that the form's defaults stay. */
export function goodsFields(
  { itemDocuments = [], shipping_details: shipping }: OmsOrderDetail,
  today = localDay(),
): Record<string, unknown> {
  const lines = itemDocuments.filter(isGoods);
  const [unit, otherUnit] = new Set(lines.map(({ unitCode }) => unitCode));
  const quantity = lines.reduce((sum, line) => sum + line.quantity, 0);
  const code = shipping?.incoterms?.category_name.toLowerCase();
  const shipBy = shipping?.expected_ship_date;
  const known = {
    product_name: lines.length ? [{ category_name: lines.map(({ itemName }) => itemName).join(', ') }] : undefined,
    // Quantities in different units can't be added up.
    ...(!otherUnit && toRequestQuantity(quantity, unit)),
    // In an order, `port_of_destination` is where the goods leave and `port_of_arrival` where they arrive.
    port_of_loading: shipping?.port_of_destination?.[0],
    port_of_destination: shipping?.port_of_arrival?.[0],
    expexted_date_of_depature: storedDay(shipBy) >= today ? shipBy : undefined,
    incoterms: INCOTERMS.find(incoterm => incotermCode(incoterm) === code),
  };
  return Object.fromEntries(Object.entries(known).filter(([, value]) => !!value));
}

/** The fields of a request for the other business of an order. */
function partnerFields({ business_name, organization_id: o }: OrderParty, side: Side): Record<string, unknown> {
  return {
    [side.name]: o.organization_name ?? business_name,
    [side.email]: o.organization_email?.email ?? '',
    [side.phone]: toPhoneValue(o.organization_phone_number) ?? '',
    [side.country]: o.organization_country ?? '',
  };
}

/** Fills the request form for a trade service with the data of an order, whether the user's business is its buyer or its seller. */
export function fillFromOrder(groups: readonly StepGroup[], order: OmsOrderDetail): void {
  const [businesses] = groups;
  for (const group of groups) group.patchValue(goodsFields(order));
  if (order.customerOrganizationId === storage.record('organization')?._id) {
    changeSides(businesses);
    businesses.patchValue(partnerFields(order.vendor_data, SELLER));
  } else businesses.patchValue({ ...partnerFields(order.customer_data, BUYER), importer_company_name_readonly: true });
}
