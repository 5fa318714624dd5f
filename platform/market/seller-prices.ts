import { viewOwner } from '../businesses/profiles.view';
import type { Reader } from '../endpoint';
import { currencyOf } from '../lists/currencies';
import { unitOf } from '../lists/units';
import { table } from '../world';
import { CIF, type FOB, isPublicItem, items } from './items';

/** A business's price for a line of goods: delivered from one port to another (CIF), or loaded in its country (FOB). */
interface SellerPrice {
  _id: string;
  line: string;
  organization: string;
  type: typeof CIF | typeof FOB;
  source?: string;
  destination?: string;
  country?: string;
  price: number;
}

export const sellerPrices = table<SellerPrice>('seller-price', 53);

interface PriceQuery {
  type: string;
  source: string;
  destination: string;
  country: string;
}

/** The prices of a line on one lane or from one country, the lowest first. */
export function pricesOf(reader: Reader, line: string | undefined, query: PriceQuery) {
  // Sellers name these prices in dollars per metric ton.
  const unit = unitOf('MT');
  const currency = currencyOf('USD');
  // A business that hides its product also withdraws its price.
  const sellers = new Set(items.filter(i => i.product_line === line && isPublicItem(i)).map(i => i.organization));
  return sellerPrices
    .filter(
      p =>
        p.line === line &&
        sellers.has(p.organization) &&
        p.type === query.type &&
        (p.type === CIF
          ? (!query.source || p.source === query.source) && (!query.destination || p.destination === query.destination)
          : !query.country || p.country === query.country),
    )
    .sort((a, b) => a.price - b.price)
    .map(({ _id, type, price, organization }) => {
      const { organization_id, org_detail } = viewOwner(reader, organization);
      return {
        _id,
        type,
        price,
        unit: { _id: unit._id, unit_code: unit.unit_code },
        currency: { _id: currency._id, currency_code: currency.currency_code },
        bucket: org_detail.bucket,
        organization_id,
        org_detail: [org_detail],
      };
    });
}
