import type { CouponRecord, ServiceDefinitionRecord, Vendor } from '@app/records/services';
import { table } from '../world';

export const FREIGHT = 'freight_forwarding';
export const VERIFICATION = 'business_verification';

/** What the platform arranges around a trade. Apps know the verification of businesses by its id. */
export const services = table<ServiceDefinitionRecord>('service', 80);

interface VendorRow extends Vendor {
  _id: string;
  /** The services that it quotes for. */
  serves: string[];
}

export const vendors = table<VendorRow>('vendor', 81);

export const coupons = table<Required<Pick<CouponRecord, 'coupon_code' | 'is_public'>> & CouponRecord>('coupon', 82);

interface FreightPriceRow {
  _id: string;
  from: string;
  to: string;
  container: string;
  price: number;
  currency: string;
  carrier: string;
  days: number;
}

/** What one container costs on a lane that many ask for. */
export const freightPrices = table<FreightPriceRow>('freight-price', 83);
