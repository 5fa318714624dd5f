import type { Organization, Profile } from '@app/records/people';
import type { Proof } from '@app/records/verification';
import { upgradeProgress } from './upgrade-progress';

const there = { _id: '1' };
const profile = {
  about_us: 'Spices',
  business_name: 'Kaveri',
  business_started_year: 1998,
  trader_type: 'Exporter',
  payment_terms: '30 days',
  languages_spoken: [there],
  payment_modes: [there],
  shop_office: [{}],
  media: [{ type: 'display_picture' }],
  organization_id: {
    organization_address_line1: '4 Mill Road',
    organization_city: there,
    organization_state: there,
    organization_country: there,
    organization_pin_code: '638001',
    organization_email: { email: '' },
    organization_phone_number: { phone_number: '' },
  } as unknown as Organization,
} as Profile;
const withAddress = (place: object) => ({ ...profile, organization_id: { ...profile.organization_id, ...place } }) as Profile;
const task = (task_status: string) => ({ task_data: { task_key: 'silver' }, task_response_data: { _id: 't', task_status } });

// The result depends only on the records, not on the order in which they have loaded.
it.each([
  ['a complete business', { profile, task: task('Pending') }, true],
  ['one whose application was rejected', { profile, task: task('Rejected') }, true],
  ['one that has applied', { profile, task: task('Submitted') }, false],
  ['a task that has not loaded yet', { profile }, false],
  ['a profile that has not loaded yet', { task: task('Pending') }, false],
  ['one without a postal code', { profile: withAddress({ organization_pin_code: null }), task: task('Pending') }, false],
  [
    'one whose country has no postal codes',
    { profile: withAddress({ organization_pin_code: null, organization_country: { country_code: 'AE' } }), task: task('Pending') },
    true,
  ],
  ['a photo that was removed again', { profile: { ...profile, shop_office: [] }, task: task('Pending') }, false],
])('can apply for the tier or not: %s', (_, records, canApply) => {
  expect(upgradeProgress(records).canApply).toBe(canApply);
});

it.each<[string | null, number]>([
  [null, 0],
  ['NA', 0],
  ['Pending', 100],
  ['Accepted', 100],
])('counts a document whose check is "%s" as %i %', (proof_verification, percent) => {
  const proofs = [{ documents_key: 'tax_proof', documents_sub_type: [{ proof_id: 'pan' }] }] as Proof[];
  const verification_document = [{ type: 'tax_proof', proof_id: 'pan', proof_verification }] as Profile['verification_document'];
  expect(upgradeProgress({ profile: { ...profile, verification_document }, proofs }).submit_document_per).toBe(percent);
});
