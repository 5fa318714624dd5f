import { routingURL } from '@app/services/routing-navigation.modal';
import { Answer, type Area, type Call } from '../area';
import { organizationFields, ownProfile, profileFields, replaceMedia, type Sent } from '../business-forms';
import { businessOf } from '../callers';
import { takeMedia } from '../seeds/files';
import { notify } from '../seeds/notices';
import { organizations } from '../seeds/organizations';
import { staffOf } from '../seeds/people';
import { type ProfileRow, profileOf } from '../seeds/profiles';
import { checkProofs, saveProofs } from '../seeds/proofs';
import { grantAllowances } from '../seeds/tiers';
import { refuse, type Row, table } from '../world';

/** What a form saves or sends together; a draft of it is gone once it was sent. */
const GROUPS = [
  [
    'about_us', 'business_started_year', 'ie_number', 'trader_type', 'business_categories', 'business_sub_categories',
    'annual_sales_revenue', 'languages_spoken', 'payment_terms', 'payment_modes',
  ],
  ['media', 'shop_office', 'warehouse', 'is_warehouse_available', 'social_media_links'],
  ['verification_document'],
]; // prettier-ignore

/** The gallery has a form of its own. */
const PAGE_PICTURES = ['business_card', 'display_picture'];

const hasLogo = (profile: ProfileRow): boolean => profile.media.some(m => m.type === 'display_picture');

/** Whether everything is there that the next tier asks for. */
function complete({ world }: Call, profile: ProfileRow): boolean {
  const organization = organizations(world).need(profile.organization);
  const details = [
    profile.about_us,
    profile.business_started_year,
    profile.payment_terms,
    profile.languages_spoken.length,
    profile.payment_modes.length,
    organization.organization_address_line1,
    organization.organization_address_line2,
    organization.organization_city,
    organization.organization_state,
    organization.organization_pin_code,
  ];
  return (
    details.every(Boolean) &&
    !!profile.shop_office.length &&
    (!profile.is_warehouse_available || !!profile.warehouse.length) &&
    hasLogo(profile)
  );
}

interface TaskRow extends Row {
  organization: string;
  task_key: string;
  task_status: 'Pending' | 'Submitted' | 'Rejected';
}
const tasks = table<TaskRow>('task', 71, () => []);
const taskOf = ({ world, caller, params }: Call): TaskRow => {
  const [organization, task_key] = [businessOf(caller), params['key']];
  return (
    tasks(world).find(t => t.organization === organization && t.task_key === task_key) ??
    tasks(world).add({ organization, task_key, task_status: 'Pending' })
  );
};

const profileChanges: Area = {
  'POST NET/sn-org-profile/change-requests/:kind': call => {
    const { world, caller, body } = call;
    const profile = profileOf(world, businessOf(caller));
    if (profile.change_request) return new Answer({ message: { has_pending_approval: true } }, {}, 400);
    const organization = organizations(world).need(profile.organization);
    const sent: Sent = body.profile ?? {};
    if (body.organization) {
      Object.assign(organization, organizationFields(call, body.organization), { draft_detail: null });
      profile.business_name = organization.organization_name;
    }
    Object.assign(profile, profileFields(call, sent));
    if (sent['media']) profile.media = replaceMedia(profile.media, PAGE_PICTURES, takeMedia(world, sent['media']));
    if (sent['verification_document']) {
      saveProofs(world, organization._id, sent['verification_document'], 'Pending');
      checkProofs(world, organization._id, 'business', routingURL.EditProfilePage);
    }
    const done = GROUPS.filter(group => group.some(name => name in sent)).flat();
    const draft = Object.entries(profile.draft_detail ?? {}).filter(([name]) => !done.includes(name));
    profile.draft_detail = draft.length ? Object.fromEntries(draft) : null;
    return { message: 'Your changes are saved' };
  },
  // A draft comes back exactly as the form sent it.
  'POST NET/sn-org-profile/drafts': ({ world, caller, body }) => {
    const profile = profileOf(world, businessOf(caller));
    const organization = organizations(world).need(profile.organization);
    if (body.profile) profile.draft_detail = { ...profile.draft_detail, ...body.profile };
    if (body.organization) organization.draft_detail = { ...organization.draft_detail, ...body.organization };
    return { message: 'Your draft is saved' };
  },
  'PATCH NET/sn-org-profile/media/:id': call => {
    const profile = ownProfile(call, call.params['id']);
    const type = String(call.body.type);
    profile.media = replaceMedia(profile.media, [type], takeMedia(call.world, call.body.media));
    return {};
  },

  'GET ACC/tasks/:key': call => {
    const { _id, task_key, task_status } = taskOf(call);
    return { task_data: { task_key }, task_response_data: { _id, task_status } };
  },
  'POST ACC/tasks/:key': call => {
    const { world, caller } = call;
    const task = taskOf(call);
    const profile = profileOf(world, businessOf(caller));
    if (task.task_status === 'Submitted') refuse('Your application is being checked');
    if (!complete(call, profile)) refuse('Fill in your business details and photos first');
    task.task_status = 'Submitted';
    world.later(20, () => {
      profile.tier = 'silver';
      grantAllowances(world, profile.organization, 'silver');
      notify(world, staffOf(world, profile.organization), 'You are Silver now', 'Your business has reached the next tier.', 'tabs/home');
    });
    return {};
  },
};
export default profileChanges;
