import { organizations } from '../businesses/organizations';
import { countries } from '../lists/countries';
import { currencyOf } from '../lists/currencies';
import { JEBEL_ALI, JNPT, portOf } from '../lists/ports';
import { productLines } from '../lists/product-lines';
import { unitOf } from '../lists/units';
import { table } from '../world';
import { CIF, FOB, isOffered, items, type Reader, viewOwner } from './items';

/** What a business asks for a line of goods: delivered from one port to another, or loaded in its country. */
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

/** Prices that stories name. */
const AGREED: Record<string, number> = {
  'Malabar Crest Spices/Black pepper, 550 g/l': 7940,
  'Thirumalai Agro Mills/Black pepper, 550 g/l': 8015,
};

export const sellerPrices = table<SellerPrice>('seller-price', 53, () => {
  const vietnamese = portOf('Cat Lai')._id;
  const portKlang = portOf('Port Klang')._id;
  const seen = new Set<string>();
  return items
    .filter(i => !!i.product_line && !!i.price)
    .flatMap((item, i) => {
      const key = `${item.organization}/${item.product_line}`;
      if (seen.has(key)) return [];
      seen.add(key);
      const line = productLines.need(item.product_line);
      const business = organizations.need(item.organization);
      const source = countries.need(business.organization_country).country_code === 'VN' ? vietnamese : JNPT;
      const price = { line: line._id, organization: item.organization };
      const delivered = AGREED[`${business.organization_name}/${line.title}`] ?? Math.round((item.price! * line.cif) / line.fob);
      return [
        { ...price, type: CIF, source, destination: JEBEL_ALI, price: delivered } as const,
        ...(i % 2 ? [{ ...price, type: CIF, source, destination: portKlang, price: delivered + 35 } as const] : []),
        { ...price, type: FOB, country: business.organization_country, price: item.price! } as const,
      ];
    });
});

interface PriceQuery {
  type: string;
  source: string;
  destination: string;
  country: string;
}

/** The prices of a line on one lane or from one country, the lowest first. */
export function pricesOf(reader: Reader, line: string | undefined, asked: PriceQuery) {
  const unit = unitOf('MT');
  const currency = currencyOf('USD');
  // Whoever hides the product takes back the price too.
  const sellers = new Set(items.filter(i => i.product_line === line && isOffered(i)).map(i => i.organization));
  return sellerPrices
    .filter(
      p =>
        p.line === line &&
        sellers.has(p.organization) &&
        p.type === asked.type &&
        (p.type === CIF
          ? (!asked.source || p.source === asked.source) && (!asked.destination || p.destination === asked.destination)
          : !asked.country || p.country === asked.country),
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
