import { storage } from '@app/core/storage';
import type { FinanceRequestDocument, FinanceRequestLine, FinanceRequestRecord } from '@app/records/credit';
import type { Choice, Currency, Unit } from '@app/records/lists';
import type { FinanceItem } from '@app/records/market';
import type { FoundBusiness } from '@app/records/network';
import type { Organization } from '@app/records/people';
import type { Uploaded } from '@app/core/uploads';

export type TradeType = 'Domestic' | 'International';
/** The currencies in which a purchase can be financed. */
export const CURRENCIES: readonly (string | undefined)[] = ['INR', 'MYR', 'USD'];

/** The address and contact data of a business. All keys but those of the phone number start with its side of the trade: "customerCity". */
function party(side: 'customer' | 'vendor', from: Omit<Organization, '_id'>, more: Record<string, string | undefined>) {
  const { organization_state: state, organization_city: city, organization_country: country, organization_phone_number: phone } = from;
  const named = {
    AddressLine1: from.organization_address_line1,
    AddressLine2: from.organization_address_line2,
    State: state?.state_name,
    City: city?.city_name,
    Country: country?.country_name,
    Pincode: from.organization_pin_code,
    Email: from.organization_email?.email,
    CountryId: country?._id,
    StateId: state?._id,
    CityId: city?._id,
    RealmIdentifier: from.realm_identifier,
    OrganizationName: from.organization_name,
    ...more,
  };
  return {
    ...Object.fromEntries(Object.entries(named).map(([name, value]) => [side + name, value])),
    phoneNumber: phone?.phone_number,
    phoneNumberExt: phone?.ext,
    phoneNumberCode: phone?.country,
  };
}

/** The requesting business, from the records in storage. */
function customer(): FinanceRequestRecord['customerDetails'] {
  const organization = storage.record('organization');
  return {
    ...(organization &&
      party('customer', organization, {
        SystemUserId: storage.text('systemUserId'),
        OrganizationId: organization._id,
        ProfileId: storage.record('sn-org-profile')?._id,
      })),
    userId: storage.record('user_cred')?._id,
  };
}

/** The chosen seller, as the request names it. */
export function vendorOf(business: FoundBusiness) {
  const { _id, ...organization } = business.organization_id;
  const ids = { ProfileId: business._id, SystemUserId: business.system_user_id, OrganizationId: _id.organization_id };
  return { ...party('vendor', organization, ids), userId: organization.admin_id };
}

/** The product line of the request. */
export function lineOf(product: FinanceItem, quantity: number, unit: Unit): FinanceRequestLine {
  return {
    isNewProduct: false,
    itemSourceId: product._id,
    itemSourceType: 'Product',
    itemMediaUrl: product.media?.[0]?.media_id?.location ?? '',
    itemName: product.item_name,
    itemDescription: product.item_long_description,
    quantity,
    unitName: unit.unit_code,
    unitCode: unit.unit_code,
    categoryId: product.item_category?._id,
    hsnCode: product.item_codes?.[0]?.value,
    subCategoryId: product.item_sub_category,
  };
}

/** An uploaded file as one of the required documents. */
export function documentOf({ _id, category_name }: Choice, file: Uploaded): FinanceRequestDocument {
  return {
    documentTypeId: _id,
    documentType: category_name,
    mediaUrl: file.mediaURL,
    mediaId: file.media_id,
    fileName: file.localFileName ?? file.name,
    size: file.size,
    visibility: 'Public',
  };
}

/** The values of the completed form. */
interface FinanceRequestValues {
  seller: FinanceRequestRecord['vendorDetails'];
  product: FinanceRequestLine;
  tradeType: TradeType;
  currency: Currency;
  amount: number;
  documents: FinanceRequestDocument[];
}

/** The request as the server expects it. Its only product line carries the whole amount. */
export function financeRequestOf({ seller, product, tradeType, currency, amount, documents }: FinanceRequestValues): FinanceRequestRecord {
  const organization = storage.record('organization');
  const rate = (Math.round((amount / product.quantity) * 100) / 100).toFixed(2);
  return {
    customerDetails: customer(),
    vendorDetails: seller,
    productsDetails: [{ ...product, rate, amount, amountWithTax: amount }],
    documents,
    systemUserId: storage.text('systemUserId'),
    realmIdentifier: organization?.realm_identifier,
    userId: storage.record('user_cred')?._id,
    organizationId: organization?._id,
    sellerOrganizationId: seller.vendorOrganizationId ?? undefined,
    tradeType,
    currencyCode: currency.currency_code,
    currency: currency._id,
    remarks: '',
    requestedAmount: amount,
  };
}
