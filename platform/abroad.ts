import { INDIA } from '@app/core/ids';
import { routingURL } from '@app/services/routing-navigation.modal';
import { directors, identityOf } from './seeds/directors';
import { notify } from './seeds/notices';
import { organizations } from './seeds/organizations';
import { users } from './seeds/people';
import { isNameChecked, profileOf } from './seeds/profiles';
import { isOvertaken, standFor } from './seeds/proofs';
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
  const owner = users(world).get(admin_id) ?? directing[0];
  const kycVerifiedOn = new Date(world.now()).toISOString();
  // Who its directors are says nothing about its name: others read that it is verified once it has shown a paper with that.
  if (!profile.checked_as || isOvertaken(world, profile)) profile.checked_as = { organization_name: '' };
  Object.assign(profile, { kycStatus: 'Approved', kycVerifiedOn });
  if (!profile.kycRequestedBy) standFor(world, profile, owner);
  const text = 'All directors have shown who they are. You can now apply for credit.';
  if (isNameChecked(world, profile)) return notify(world, organization, 'Your business is verified', text, routingURL.HomePage);
  const more = `${text} Partners see your business as verified once you add its registration.`;
  notify(world, organization, 'Your directors are verified', more, `${routingURL.ProfileDetailPage}/${profile._id}`);
}
