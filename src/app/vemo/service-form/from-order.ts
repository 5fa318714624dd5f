import { dayAt, dayOf } from '@app/core/dates';
import { clean } from '@app/core/numbers';
import { storage } from '@app/core/storage';
import type { OmsOrderDetail, OrderParty } from '@app/records/orders';
import type { CustomerRecord } from '@app/records/services';
import { phoneValue } from '@app/ui/phone-value';
import { isGoods } from '@app/zoltra-oms/order-terms';
import { incotermCode, INCOTERMS } from './choices';
import { BUYER, changeSides, SELLER, type Side } from './deal-sides';
import type { StepGroup } from './service-request';

/** What a list of buyers knows of one, for the fields of a request. */
export const buyerFields = (customer: CustomerRecord) => ({
  importer_company_name_readonly: true,
  importer_registration_number: customer.user_registration_number ?? '',
  importer_country: customer.customer_country ?? '',
  importer_phone_number: phoneValue(customer.customer_primary_phone_number) ?? '',
  importer_email: customer.customer_email,
});

/** Requests begin at 1 of a unit, and orders don't: less than a tonne is as many kilograms. */
const inUnits = (quantity: number, unit: string | undefined) =>
  unit === 'MT' && quantity < 1 ? { unit: 'KG', quantity: clean(quantity * 1000) } : { unit, quantity: clean(quantity) };

/** What an order says of its goods and their way. What it leaves open stays out, for the form's own defaults. */
export function goodsFields({ itemDocuments = [], shipping_details: way }: OmsOrderDetail, today = dayAt()): Record<string, unknown> {
  const lines = itemDocuments.filter(isGoods);
  const [unit, other] = new Set(lines.map(({ unitCode }) => unitCode));
  const code = way?.incoterms?.category_name.toLowerCase();
  const shipBy = way?.expected_ship_date;
  const known = {
    product_name: lines.length
      ? [{ _id: lines[0].itemSourceId, category_name: lines.map(({ itemName }) => itemName).join(', ') }]
      : undefined,
    // Bags and kilograms make no sum.
    ...(!other &&
      inUnits(
        lines.reduce((sum, { quantity }) => sum + quantity, 0),
        unit,
      )),
    port_of_loading: way?.port_of_destination?.[0],
    port_of_destination: way?.port_of_arrival?.[0],
    expexted_date_of_depature: dayOf(shipBy) >= today ? shipBy : undefined,
    incoterms: INCOTERMS.find(incoterm => incotermCode(incoterm) === code),
  };
  return Object.fromEntries(Object.entries(known).filter(([, value]) => !!value));
}

/** What an order says of the business on its other side. */
function partnerFields({ business_name, organization_id: o }: OrderParty, side: Side): Record<string, unknown> {
  return {
    [side.name]: o.organization_name ?? business_name,
    [side.email]: o.organization_email?.email ?? '',
    [side.phone]: phoneValue(o.organization_phone_number) ?? '',
    [side.country]: o.organization_country ?? '',
  };
}

/** Fills a request with what the order says already, for the side that has the goods moved. */
export function fillFromOrder(groups: readonly StepGroup[], order: OmsOrderDetail): void {
  const [businesses] = groups;
  for (const group of groups) group.patchValue(goodsFields(order));
  if (order.customerOrganizationId === storage.record('organization')?._id) {
    changeSides(businesses);
    businesses.patchValue(partnerFields(order.vendor_data, SELLER));
  } else businesses.patchValue({ ...partnerFields(order.customer_data, BUYER), importer_company_name_readonly: true });
}
