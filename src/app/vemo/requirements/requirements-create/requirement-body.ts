import { isOwn } from '@app/core/session';
import type { Uploaded } from '@app/core/uploads';
import type { Choice } from '@app/records/lists';
import type { RequirementCreateBody, RequirementRecord } from '@app/records/market';
import { toPhoneValue, toStoredPhone } from '@app/ui/phone-value';
import type { RequirementsCreatePage } from './requirements-create.page';

/** The values of the three form steps. */
type Values = ReturnType<RequirementsCreatePage['form']['getRawValue']>;
type Currency = RequirementRecord['currency'];

const titleOf = ({ requirements_first_form: { title } }: Values): string => (typeof title === 'string' ? title.trim() : title.title) ?? '';

/** The request body for a new requirement. */
export function requirementBody(values: Values, files: readonly Uploaded[]): RequirementCreateBody {
  const { requirements_first_form: first, requirements_second_form: second, requirements_third_form: third } = values;
  const known = typeof first.title === 'object' ? first.title._id : undefined;
  const phone = second.contact_number;
  const ids = (list: readonly { _id: string }[]) => list.map(({ _id }) => _id);
  return {
    title: titleOf(values),
    order_type: first.order_type,
    exists_in_product_line: !!known,
    quantity: first.quantity || null,
    requirement_type: first.requirement_type,
    unit: first.unit?._id ?? null,
    rate_unit_id: first.rate_unit_id?._id ?? null,
    minimum_order_quantity: first.minimum_order_quantity || null,
    category: ids(first.category),
    sub_category: ids(first.sub_category),
    source_of_supply: ids(first.source_of_supply),
    product_id: known ? [known] : [],
    tgt_price: first.tgt_price || null,
    description: second.description,
    contact_number: toStoredPhone(phone) ?? {},
    contact_email: second.contact_email.toLowerCase(),
    media: files.map(({ media_id, mediaURL }) => ({ media_id, mediaURL, type: 'display_picture' })),
    destination_of_supply: ids(third.destination_of_supply),
    expected_delivery_date: third.expected_delivery_date,
    mode_of_shipment: third.mode_of_shipment || null,
    incoterms: third.inco_term,
    payment_terms: third.payment_terms,
    port_of_destination: ids(third.port_of_destination),
  };
}

/** The requirement as others will see it. */
export function previewOf(values: Values, currency: Currency, modes: readonly Choice[]): RequirementRecord {
  const { requirements_first_form: first, requirements_third_form: third } = values;
  return {
    _id: '',
    title: titleOf(values),
    requirement_type: first.requirement_type,
    quantity: first.quantity ?? undefined,
    unit: first.unit ?? undefined,
    tgt_price: first.tgt_price ?? undefined,
    currency,
    items: [{ rate_unit_id: first.rate_unit_id ?? undefined }],
    sub_category: first.sub_category,
    source_of_supply: first.source_of_supply,
    destination_of_supply: third.destination_of_supply,
    port_of_destination: third.port_of_destination,
    mode_of_shipment: modes.find(mode => mode._id === third.mode_of_shipment),
    expected_delivery_date: third.expected_delivery_date ?? undefined,
  };
}

/** The form values that a copy takes over from a requirement. */
export function copyOf(from: RequirementRecord, currency: Currency) {
  const { item_id, item_name, rate_unit_id } = from.items?.[0] ?? {};
  // Another business's phone number isn't the user's, and its price may be in another currency.
  const phone = isOwn(from) ? from.contact_number : undefined;
  const isComparable = !from.currency || from.currency._id === currency?._id;
  return {
    requirements_first_form: {
      title: item_id ? { _id: item_id, title: item_name } : from.title,
      category: from.category ?? [],
      sub_category: from.sub_category ?? [],
      quantity: from.quantity,
      unit: from.unit,
      tgt_price: isComparable ? from.tgt_price : null,
      rate_unit_id: isComparable ? (rate_unit_id ?? from.unit) : null,
      source_of_supply: from.source_of_supply ?? [],
      order_type: from.order_type?._id ?? '',
    },
    requirements_second_form: {
      description: from.description ?? '',
      contact_number: toPhoneValue(phone),
    },
    requirements_third_form: {
      mode_of_shipment: from.mode_of_shipment?._id ?? '',
      destination_of_supply: from.destination_of_supply ?? [],
      // A buyer has one port. A seller's ports may be anywhere, so they aren't copied.
      port_of_destination: from.requirement_type === 'Buy' ? from.port_of_destination?.slice(0, 1) : [],
      expected_delivery_date: from.expected_delivery_date ?? null,
      inco_term: from.incoterms?._id ?? '',
      payment_terms: from.payment_terms ?? '',
    },
  };
}
