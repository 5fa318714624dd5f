import { routingURL } from '@app/services/routing-navigation.modal';
import { upgradeProgress } from '@app/vemo/home/upgrade-benefits/upgrade-progress';
import { Answer, type Area, type Call } from '../area';
import { businessOf } from '../callers';
import { files, type StoredMedia, takeMedia } from '../files';
import { known, say } from '../notices/notice-words';
import { notify } from '../notices/notices';
import { recordSent, recordsSent } from '../sent';
import { checkKyc, checkProofs, draftPapers, isOpenTo, saveProofs } from '../verification/proofs';
import { notFound, refuse, type Row, table, world } from '../world';
import { organizationFields, ownProfile, profileFields, replaceMedia, type Sent } from './business-forms';
import { organizations } from './organizations';
import { type Draft, type DraftPaper, profileOf, type TierKey } from './profiles';
import { viewProfile } from './profiles.view';
import { grantAllowances, tierOf } from './tiers';

/** What was sent is no draft any more. */
function withoutSent(draft: object | null, sent: object): Record<string, unknown> | null {
  const left = Object.entries(draft ?? {}).filter(([name]) => !(name in sent));
  return left.length ? Object.fromEntries(left) : null;
}

/** The gallery has a form of its own. */
const PAGE_PICTURES = ['business_card', 'display_picture'];

/** Files with "blurred" in their name are refused. */
const isBlurred = ({ file }: StoredMedia): boolean => !!files.get(file)?.file_name.includes('blurred');

interface TaskRow extends Row {
  organization: string;
  task_key: TierKey;
  task_status: 'Pending' | 'Submitted' | 'Rejected';
}
const tasks = table<TaskRow>('task', 71);
const taskOf = ({ caller, params }: Call): TaskRow => {
  const [organization, task_key] = [businessOf(caller), params['key'] as TierKey];
  if (!tierOf(task_key)) notFound('This record does not exist');
  return (
    tasks.find(t => t.organization === organization && t.task_key === task_key) ??
    tasks.add({ organization, task_key, task_status: 'Pending' })
  );
};

const profileChanges: Area = {
  'POST NET/sn-org-profile/change-requests/:kind': (call: Call<'editOrgProfile'>) => {
    const { caller, body } = call;
    const profile = profileOf(businessOf(caller));
    if (profile.change_request) return new Answer({ message: { has_pending_approval: true } }, {}, 400);
    const organization = organizations.need(profile.organization);
    const sent: Sent = recordSent(body.profile ?? {});
    if (body.organization) {
      Object.assign(organization, organizationFields(recordSent(body.organization)));
      organization.draft_detail = withoutSent(organization.draft_detail, body.organization);
      profile.business_name = organization.organization_name;
    }
    Object.assign(profile, profileFields(sent));
    if (sent['media']) profile.media = replaceMedia(profile.media, PAGE_PICTURES, takeMedia(sent['media']));
    if (sent['verification_document']) {
      const papers = recordsSent<{ type: string }>([sent['verification_document']].flat()).filter(({ type }) =>
        isOpenTo(profile, caller.userId, { type }),
      );
      saveProofs(organization._id, papers, 'Pending', caller.userId);
      // Whoever was refused replaces the paper here.
      if (profile.kycStatus === 'Rejected' && profile.kycRequestedBy === caller.userId) checkKyc(profile, caller.user, 'business');
      else checkProofs(organization._id, 'business');
    }
    const others = draftPapers(profile.draft_detail?.verification_document, [], caller.userId);
    profile.draft_detail = withoutSent(profile.draft_detail, sent);
    if (sent['verification_document'] && others.length) profile.draft_detail = { ...profile.draft_detail, verification_document: others };
    return { message: 'Your changes are saved' };
  },
  // A draft comes back exactly as the form sent it.
  'POST NET/sn-org-profile/drafts': ({ caller, body }: Call<'createSaveAsDraft'>) => {
    const profile = profileOf(businessOf(caller));
    const organization = organizations.need(profile.organization);
    if (body.profile) {
      const now = recordSent(body.profile);
      const sent: Draft = { ...profile.draft_detail, ...now };
      if (now['verification_document']) {
        const papers = recordsSent<DraftPaper>([now['verification_document']].flat());
        sent.verification_document = draftPapers(profile.draft_detail?.verification_document, papers, caller.userId);
      }
      profile.draft_detail = sent;
    }
    if (body.organization) organization.draft_detail = { ...organization.draft_detail, ...body.organization };
    return { message: 'Your draft is saved' };
  },
  'PATCH NET/sn-org-profile/media/:id': (call: Call<'updateProfileCover'>) => {
    const profile = ownProfile(call, call.params['id']);
    const type = String(call.body.type);
    profile.media = replaceMedia(profile.media, [type], takeMedia(call.body.media));
    return {};
  },

  'GET ACC/tasks/:key': call => {
    const { _id, task_key, task_status } = taskOf(call);
    return { task_data: { task_key }, task_response_data: { _id, task_status } };
  },
  'POST ACC/tasks/:key': call => {
    const { caller } = call;
    const task = taskOf(call);
    const profile = profileOf(businessOf(caller));
    const [tier, present] = [tierOf(task.task_key), tierOf(profile.tier)];
    if (present.order >= tier.order) refuse('Your business has reached this tier already');
    if (present.extension?.next_bucket_name !== tier.bucket_name || tier.bucket_status === 'Upcoming')
      refuse('Your business cannot apply for this tier yet');
    if (task.task_status === 'Submitted') refuse('Your application is being checked');
    if (!upgradeProgress({ profile: viewProfile(call, profile) }).isComplete) refuse('Fill in your business details and photos first');
    task.task_status = 'Submitted';
    world.later(20, () => {
      const steps = `${routingURL.UpgradeBenefitsPage}/${task.task_key}`;
      if ([...profile.media, ...profile.shop_office, ...profile.warehouse].some(picture => isBlurred(picture))) {
        task.task_status = 'Rejected';
        return notify(profile.organization, 'Your application was sent back', 'Send sharper photos and apply again.', steps);
      }
      profile.tier = task.task_key;
      grantAllowances(profile.organization, task.task_key);
      profile.report_credits += 10;
      const title = say('You are {tier} now', { tier: known(tier.bucket_name) });
      notify(profile.organization, title, 'Your business has reached the next tier.', steps);
    });
    return {};
  },
};
export default profileChanges;
