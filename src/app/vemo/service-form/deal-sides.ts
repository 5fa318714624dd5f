import { storage } from '@app/core/storage';
import type { StepGroup } from './service-request';

/** The names of the controls for one side of a deal, either the seller or the buyer. */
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

/** Whether the requesting business buys the goods. Forms without this control are for sellers. */
export const isBuying = (group: StepGroup): boolean => group.controls['is_buying']?.value === true;

/** The name of a company, which is stored as text or in a record. */
export const companyNameOf = (value: unknown): string =>
  (typeof value === 'string' ? value : (value as { company_name?: string } | null)?.company_name) ?? '';

/** Swaps the seller and the buyer with all their data. */
export function changeSides(group: StepGroup): void {
  const typed = group.getRawValue();
  const is_buying = !isBuying(group);
  const swapped: Record<string, unknown> = {};
  for (const key of Object.keys(SELLER) as (keyof Side)[]) {
    swapped[SELLER[key]] = typed[BUYER[key]];
    swapped[BUYER[key]] = typed[SELLER[key]];
  }
  group.patchValue({
    ...swapped,
    // A buyer may be a whole record, but a seller is only a name.
    [SELLER.name]: companyNameOf(typed[BUYER.name]),
    // The name of the user's own business comes from its record, so it is read-only.
    importer_company_name_readonly: is_buying,
    is_buying,
  });
}

/** Whether both sides are the user's own business, which isn't allowed. If so, the other side is cleared. */
export function clearIfOwnBusiness(group: StepGroup): boolean {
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
  const [name, email] = [companyNameOf(value(BUYER.name)), value(BUYER.email)];
  return (!!name && name === own?.organization_name) || (!!email && email === own?.organization_email?.email);
}
