import { storage } from '@app/core/storage';
import type { StepGroup } from './service-request';

/** The controls that say the same of either business of a deal. */
export interface Side {
  name: string;
  email: string;
  phone: string;
  number: string;
  country: string;
}
export const SELLER: Side = {
  name: 'exporter_company_name',
  email: 'exporter_company_email',
  phone: 'exporter_phone_number',
  number: 'exporter_iec_code',
  country: 'exporter_country',
};
export const BUYER: Side = {
  name: 'importer_company_name',
  email: 'importer_email',
  phone: 'importer_phone_number',
  number: 'importer_registration_number',
  country: 'importer_country',
};

/** Whether whoever asks buys the goods. Forms that don't keep it are for sellers. */
export const isBuying = (group: StepGroup): boolean => group.controls['is_buying']?.value === true;

/** The name stands alone, or in a record. */
export const nameOf = (value: unknown): string =>
  (typeof value === 'string' ? value : (value as { company_name?: string } | null)?.company_name) ?? '';

/** Seller and buyer change places, each with all that is known of it. */
export function changeSides(group: StepGroup): void {
  const typed = group.getRawValue();
  const is_buying = !isBuying(group);
  const keys = Object.keys(SELLER) as (keyof Side)[];
  group.patchValue({
    ...Object.fromEntries(keys.flatMap(key => [[SELLER[key], typed[BUYER[key]]], [BUYER[key], typed[SELLER[key]]]])), // prettier-ignore
    [SELLER.name]: nameOf(typed[BUYER.name]),
    // It comes from its own record.
    importer_company_name_readonly: is_buying,
    is_buying,
  });
}

/** A business can't trade with itself: then nothing is left of the other side. */
export function isOwnBusiness(group: StepGroup): boolean {
  const own = storage.record('sn-org-profile')?.organization_id?.organization_email?.email;
  const other = isBuying(group) ? SELLER : BUYER;
  if (!own || group.controls[other.email]?.value !== own) return false;
  group.patchValue({
    ...Object.fromEntries(Object.values(other).map((name: string) => [name, ''])),
    importer_company_name_readonly: isBuying(group),
  });
  return true;
}

/** Whether a request was made for goods that the business buys. */
export function wasBuying(value: (name: string) => unknown): boolean {
  const own = storage.record('organization');
  const [name, email] = [nameOf(value(BUYER.name)), value(BUYER.email)];
  return (!!name && name === own?.organization_name) || (!!email && email === own?.organization_email?.email);
}
