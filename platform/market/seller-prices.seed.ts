import { organizations } from '../businesses/organizations';
import { countries } from '../lists/countries';
import { JEBEL_ALI, JNPT, portOf } from '../lists/ports';
import { productLines } from '../lists/product-lines';
import { CIF, FOB, items } from './items';
import { sellerPrices } from './seller-prices';

/** Delivered prices that aren't calculated from the price of the product. */
const FIXED_PRICES: Record<string, number> = {
  'Malabar Crest Spices/Black pepper, 550 g/l': 7940,
  'Thirumalai Agro Mills/Black pepper, 550 g/l': 8015,
};

sellerPrices.seed(() => {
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
      const delivered = FIXED_PRICES[`${business.organization_name}/${line.title}`] ?? Math.round((item.price! * line.cif) / line.fob);
      return [
        { ...price, type: CIF, source, destination: JEBEL_ALI, price: delivered } as const,
        ...(i % 2 ? [{ ...price, type: CIF, source, destination: portKlang, price: delivered + 35 } as const] : []),
        { ...price, type: FOB, country: business.organization_country, price: item.price! } as const,
      ];
    });
});
