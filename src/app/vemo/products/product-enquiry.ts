import type { ItemRecord } from '@app/records/market';
import type { BusinessDirectoryRow } from '@app/records/network';

/** The inputs of the enquiry form for asking a business about a product that it trades. */
export function enquiryAbout(
  { _id, category_name, item_sales_info, media: pictures }: Pick<ItemRecord, '_id' | 'category_name' | 'item_sales_info' | 'media'>,
  business: BusinessDirectoryRow,
) {
  const { _id: owner, organization_name, organization_country } = business.organization_id;
  const { bucket, trader_type, media } = business;
  return {
    productValue: { item_name: category_name, item_type: '-', manufacturing_location: null, _id, item_sales_info, media: pictures },
    productDetails: {
      organization_id: {
        organization_name,
        organization_country,
        _id: { business_name: organization_name, bucket, trader_type, media, _id: business._id },
      },
    },
    productOraganizationId: owner,
    enquiryType: 'product',
  };
}
