import { INDIA } from '@app/core/ids';
import { routingURL } from '@app/services/routing-navigation.modal';
import { directors, identityOf } from './seeds/directors';
import { notify } from './seeds/notices';
import { organizations } from './seeds/organizations';
import { staffOf, users } from './seeds/people';
import { knownAs, profileOf } from './seeds/profiles';
import { standFor } from './seeds/proofs';
import type { World } from './world';

/** Abroad a business is checked once all of its directors have shown who they are. */
export function confirmAbroad(world: World, organization: string): void {
  const { organization_country, admin_id } = organizations(world).need(organization);
  const profile = profileOf(world, organization);
  const people = directors(world)
    .filter(d => d.organization === organization)
    .map(row => ({ row, user: users(world).get(row.toUser) }));
  const isWhole =
    people.length >= Math.max(1, profile.totalDirectorCount ?? 1) &&
    people.every(({ row, user }) => !!user && identityOf(user, row) === 'Approved');
  if (organization_country === INDIA || profile.kycStatus === 'Approved' || !isWhole) return;
  const directing = people.flatMap(({ user }) => user ?? []);
  for (const user of directing) user.user_kyc_status = 'Approved';
  const owner = users(world).get(admin_id) ?? directing[0];
  const kycVerifiedOn = new Date(world.now()).toISOString();
  // Who its directors are says nothing about a name that it has taken since its papers were checked.
  profile.checked_as ??= knownAs(world, profile);
  Object.assign(profile, { kycStatus: 'Approved', kycVerifiedOn });
  if (!profile.kycRequestedBy) standFor(world, profile, owner);
  const text = 'All directors have shown who they are. You can now apply for credit.';
  notify(world, staffOf(world, organization), 'Your business is verified', text, routingURL.HomePage);
}
