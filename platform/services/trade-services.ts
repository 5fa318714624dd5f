import type { CouponRecord, ServiceDefinitionRecord, Vendor } from '@app/records/services';
import { table } from '../world';

export const FREIGHT = 'freight_forwarding';
export const VERIFICATION = 'business_verification';

/** The services that the platform arranges around a trade. */
export const services = table<ServiceDefinitionRecord>('service', 80);

interface VendorRow extends Vendor {
  _id: string;
  /** The services for which it sends quotes. */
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

/** The price of one container on a popular lane. */
export const freightPrices = table<FreightPriceRow>('freight-price', 83);
