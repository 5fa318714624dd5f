import { withoutTags } from '@app/core/plain-text';
import type { ItemRecord } from '@app/records/market';

/** The text for sharing a product. */
export function productText(item: ItemRecord, deeplink: string): string {
  const { selling_price, currency } = item.item_sales_info ?? {};
  const names = (list: ItemRecord['item_category']) => (list ?? []).map(c => c.category_name).join();
  return [
    `Product Name : ${item.item_name} `,
    ...(selling_price ? [`Product Price : ${currency?.currency_code ?? ''}: ${selling_price}`] : []),
    `Category : ${names(item.item_category)}`,
    `Sub Category : ${names(item.item_sub_category)}`,
    `Country : ${(item.manufacturing_location ?? []).map(c => c.country_name).join()}`,
    ...(item.item_long_description ? [`Description : ${withoutTags(item.item_long_description)}`] : []),
    `Click the link below for more information about this product ${deeplink}`,
  ].join('\n');
}
