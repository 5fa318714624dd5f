// Changes of a business's own page with their drafts, and applications for the next tier.

import { changesOf } from '@app/core/changes';
import { routingURL } from '@app/services/routing-navigation.modal';
import { upgradeProgress } from '@app/vemo/home/upgrade-benefits/upgrade-progress';
import { businessOf } from '../callers';
import { RawResponse, type Area, type Call } from '../endpoint';
import { files, type StoredMedia, readMedia } from '../files';
import { translationsOf, fillSentence } from '../notices/notice-words';
import { notify } from '../notices/notices';
import { readObject, readObjects, requireFields, UNREADABLE } from '../read-input';
import { checkKyc, checkProofs, mergeDraftProofs, canSeeProof, saveProofs } from '../verification/proofs';
import { notFound, refuse, type Row, table, world } from '../world';
import { organizationFields, ownProfile, profileFields, replaceMedia, type FormFields } from './business-forms';
import { organizations } from './organizations';
import { type Draft, type DraftProof, profileOf, type TierKey } from './profiles';
import { viewProfile } from './profiles.view';
import { grantAllowances, tierOf } from './tiers';

/** The draft without the fields that were just saved; null if none is left. */
function withoutSaved(draft: object | null, saved: object): Record<string, unknown> | null {
  const left = Object.entries(draft ?? {}).filter(([name]) => !(name in saved));
  return left.length ? Object.fromEntries(left) : null;
}

/** The pictures that this form changes; the gallery has a form of its own. */
const PAGE_PICTURES = ['business_card', 'display_picture'];

/** Files with "blurred" in their name are refused. */
const isBlurred = ({ file }: StoredMedia): boolean => !!files.get(file)?.file_name.includes('blurred');

/** The application of a business for a tier, which the app calls a task. */
interface ApplicationRow extends Row {
  organization: string;
  task_key: TierKey;
  task_status: 'Pending' | 'Submitted' | 'Rejected';
}
const applications = table<ApplicationRow>('task', 71);
const applicationOf = ({ caller, params }: Call): ApplicationRow => {
  const organization = businessOf(caller);
  const task_key = params['key'] as TierKey;
  if (!tierOf(task_key)) notFound('This record does not exist');
  return (
    applications.find(a => a.organization === organization && a.task_key === task_key) ??
    applications.add({ organization, task_key, task_status: 'Pending' })
  );
};

const profileChanges: Area = {
  'POST NET/sn-org-profile/change-requests/:kind': (call: Call<'editOrgProfile'>) => {
    const { caller, body } = call;
    const profile = profileOf(businessOf(caller));
    if (profile.change_request) return new RawResponse({ message: { has_pending_approval: true } }, {}, 400);
    const organization = organizations.need(profile.organization);
    const sent: FormFields = readObject(body.profile ?? {});
    // The forms send all their fields. A request with only the changed ones would lack some of these.
    if (body.organization) {
      requireFields(readObject(body.organization), 'organization_address_line2', 'organization_media');
      requireFields(sent, 'payment_terms', 'languages_spoken');
    }
    if (sent['media']) requireFields(sent, 'warehouse', 'social_media_links');
    const before = { ...organization, ...profile };
    // The profile editor sends all fields, but the draft for the next tier keeps those that it hasn't changed.
    const saved = (fields: object, row: object) => (call.params['kind'] === 'edit-profile' ? changesOf(row, before) : fields);
    if (body.organization) {
      Object.assign(organization, organizationFields(readObject(body.organization)));
      organization.draft_detail = withoutSaved(organization.draft_detail, saved(body.organization, organization));
      profile.business_name = organization.organization_name;
    }
    Object.assign(profile, profileFields(sent));
    if (sent['media']) profile.media = replaceMedia(profile.media, PAGE_PICTURES, readMedia(sent['media']));
    if (sent['verification_document']) {
      // Each user changes only their own personal documents, not those of colleagues.
      const documents = readObjects<{ type: string }>([sent['verification_document']].flat()).filter(({ type }) =>
        canSeeProof(profile, caller.userId, { type }),
      );
      saveProofs(organization._id, documents, 'Pending', caller.userId);
      // A user whose identity check was rejected uploads the new document here.
      if (profile.kycStatus === 'Rejected' && profile.kycRequestedBy === caller.userId) checkKyc(profile, caller.user, 'business');
      else checkProofs(organization._id, 'business');
    }
    const colleaguesProofs = mergeDraftProofs(profile.draft_detail?.verification_document, [], caller.userId);
    profile.draft_detail = withoutSaved(profile.draft_detail, sent['verification_document'] ? sent : saved(sent, profile));
    if (sent['verification_document'] && colleaguesProofs.length)
      profile.draft_detail = { ...profile.draft_detail, verification_document: colleaguesProofs };
    return { message: 'Your changes are saved' };
  },
  // A draft is returned exactly as the form sent it.
  'POST NET/sn-org-profile/drafts': ({ caller, body }: Call<'createSaveAsDraft'>) => {
    const profile = profileOf(businessOf(caller));
    const organization = organizations.need(profile.organization);
    if (body.profile) {
      const sentProfile = readObject(body.profile);
      const draft: Draft = { ...profile.draft_detail, ...sentProfile };
      if (sentProfile['verification_document']) {
        const documents = readObjects<DraftProof>([sentProfile['verification_document']].flat());
        draft.verification_document = mergeDraftProofs(profile.draft_detail?.verification_document, documents, caller.userId);
      }
      profile.draft_detail = draft;
    }
    if (body.organization) organization.draft_detail = { ...organization.draft_detail, ...body.organization };
    return { message: 'Your draft is saved' };
  },
  'PATCH NET/sn-org-profile/media/:id': (call: Call<'updateProfileCover'>) => {
    const profile = ownProfile(call, call.params['id']);
    const type = String(call.body.type);
    profile.media = replaceMedia(profile.media, [type], readMedia(call.body.media));
    return {};
  },

  'GET ACC/tasks/:key': call => {
    const { _id, task_key, task_status } = applicationOf(call);
    return { task_data: { task_key }, task_response_data: { _id, task_status } };
  },
  'POST ACC/tasks/:key': (call: Call<'getBecomeSilverBusiness'>) => {
    const { body, caller } = call;
    const application = applicationOf(call);
    if (body.task_response_id !== application._id || !body.userTypeActionId) refuse(UNREADABLE);
    const profile = profileOf(businessOf(caller));
    const tier = tierOf(application.task_key);
    const current = tierOf(profile.tier);
    if (current.order >= tier.order) refuse('Your business has reached this tier already');
    if (current.extension?.next_bucket_name !== tier.bucket_name || tier.bucket_status === 'Upcoming')
      refuse('Your business cannot apply for this tier yet');
    if (application.task_status === 'Submitted') refuse('Your application is being checked');
    if (!upgradeProgress({ profile: viewProfile(call, profile) }).isComplete) refuse('Fill in your business details and photos first');
    application.task_status = 'Submitted';
    world.later(20, () => {
      const steps = `${routingURL.UpgradeBenefitsPage}/${application.task_key}`;
      if ([...profile.media, ...profile.shop_office, ...profile.warehouse].some(picture => isBlurred(picture))) {
        application.task_status = 'Rejected';
        return notify(profile.organization, 'Your application was sent back', 'Send sharper photos and apply again.', steps);
      }
      profile.tier = application.task_key;
      grantAllowances(profile.organization, application.task_key);
      profile.report_credits += 10;
      const title = fillSentence('You are {tier} now', { tier: translationsOf(tier.bucket_name) });
      notify(profile.organization, title, 'Your business has reached the next tier.', steps);
    });
    return {};
  },
};
export default profileChanges;
