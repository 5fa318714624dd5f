/*
 * Lets a business change its profile, keep unfinished forms as drafts and apply for the next tier.
 * Sending and drafting meet in `draft_detail`: drafts are merged into it, and a sent form takes
 * its own fields out again. An application is a row in the `tasks` table, made the first time its
 * tier is asked for. The request itself only checks the preconditions and marks the row; a delayed
 * step then reads the profile again and either raises the tier or rejects the application.
 */
import { routingURL } from '@app/services/routing-navigation.modal';
import { upgradeProgress } from '@app/vemo/home/upgrade-benefits/upgrade-progress';
import { Answer, type Area, type Call } from '../area';
import { changeBusiness, checkRoom, organizationFields, ownProfile, profileFields, replaceMedia, type Sent } from '../business-forms';
import { businessOf } from '../callers';
import { files, type StoredMedia, takeMedia } from '../seeds/files';
import { notify } from '../seeds/notices';
import { organizations } from '../seeds/organizations';
import { isNameChecked, isVerified, profileOf, viewProfile } from '../seeds/profiles';
import { type Draft, draftPapers, isBeingCheckedFor, isOpenTo, isProven, saveProofs } from '../seeds/proofs';
import { grantAllowances, type TierKey, tierOf } from '../seeds/tiers';
import { recordSent, recordsSent } from '../sent';
import { Refusal, refuse, type Row, table, type World } from '../world';
import { checkPapers } from './verification';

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

/** A picture that nobody can make anything out on. */
const isBlurred = (world: World, { file }: StoredMedia): boolean => !!files(world).get(file)?.file_name.includes('blurred');

/**
 * One row per business and tier. No status stands for success: the row of a granted tier stays
 * 'Submitted', and the comparison of tier orders turns down further applications.
 */
interface TaskRow extends Row {
  organization: string;
  task_key: TierKey;
  task_status: 'Pending' | 'Submitted' | 'Rejected';
}
const tasks = table<TaskRow>('task', 71, () => []);
/**
 * Finds the row or adds a 'Pending' one, so even the GET route may write.
 */
const taskOf = ({ world, caller, params }: Call): TaskRow => {
  const [organization, task_key] = [businessOf(caller), params['key'] as TierKey];
  // Must come before the lookup, or an unknown key from the path would leave a row behind.
  if (!tierOf(task_key)) throw new Refusal(404, 'There is no such tier');
  return (
    tasks(world).find(t => t.organization === organization && t.task_key === task_key) ??
    tasks(world).add({ organization, task_key, task_status: 'Pending' })
  );
};

const profileChanges: Area = {
  'POST NET/sn-org-profile/change-requests/:kind': call => {
    const { world, caller, body } = call;
    const profile = profileOf(world, businessOf(caller));
    // Nothing has been written yet, so an open change request leaves both profile and drafts as
    // they were.
    if (profile.change_request) return new Answer({ message: { has_pending_approval: true } }, {}, 400);
    const sent: Sent = recordSent(body.profile ?? {});
    // Who somebody else is, a colleague neither sees nor changes.
    const handedIn = recordsSent<{ type: string }>([sent['verification_document'] ?? []].flat()).filter(({ type }) =>
      isOpenTo(profile, caller.userId, { type }),
    );
    if (!handedIn.every(paper => isProven(world, profile, caller.userId, paper))) refuse('Documents are missing');
    // Papers already being checked pass the test above but are not saved a second time.
    const papers = handedIn.filter(paper => !isBeingCheckedFor(world, profile, caller.userId, paper));
    // Without `body.organization` this stays undefined. With it, the organization's whole draft is
    // cleared in the same change.
    const changed = body.organization && { ...organizationFields(call, recordSent(body.organization)), draft_detail: null };
    // False when no media was sent, and spreading false adds no field, so the present pictures
    // stay.
    const pictures = !!sent['media'] && { media: replaceMedia(profile.media, PAGE_PICTURES, takeMedia(world, sent['media'])) };
    changeBusiness(call, profile, { ...profileFields(call, sent), ...pictures }, changed);
    if (sent['verification_document']) {
      saveProofs(world, profile.organization, papers, 'Pending', caller.userId);
      checkPapers(world, profile);
    }
    // One sent field finishes its whole group: sending just `ie_number` also drops a drafted
    // `payment_terms`, but leaves a drafted `warehouse`. Fields in no group stay in the draft.
    const done = GROUPS.filter(group => group.some(name => name in sent)).flat();
    const draft = Object.entries(profile.draft_detail ?? {}).filter(([name]) => !done.includes(name));
    const unsent = draftPapers(profile.draft_detail?.verification_document, [], caller.userId);
    // The filter above dropped the field for everybody, so what `draftPapers` still returns is put
    // back. If no documents were sent, the old entry is still in `draft` and needs no second one.
    if (unsent.length && done.includes('verification_document')) draft.push(['verification_document', unsent]);
    profile.draft_detail = draft.length ? Object.fromEntries(draft) : null;
    return { message: 'Your changes are saved' };
  },
  // A draft comes back exactly as the form sent it.
  'POST NET/sn-org-profile/drafts': ({ world, caller, body }) => {
    const profile = profileOf(world, businessOf(caller));
    const organization = organizations(world).need(profile.organization);
    // Sent fields replace drafted ones of the same name and the rest stay: a draft of `about_us`
    // survives when only `ie_number` is sent.
    const sent: Draft = { ...profile.draft_detail, ...recordSent(body.profile ?? {}) };
    const contact = { ...organization.draft_detail, ...recordSent(body.organization ?? {}) };
    // Checks copies that hold the merged drafts, before either stored record is touched, so a
    // refusal leaves no half-saved draft.
    checkRoom({ ...organization, draft_detail: contact }, { ...profile, draft_detail: sent });
    // The set keeps a user who saves several drafts in the list just once.
    profile.drafted_by = [...new Set([...(profile.drafted_by ?? []), caller.userId])];
    if (body.profile) {
      // All who work there read it whenever they log in.
      if ('verification_document' in body.profile) {
        // Accepts a single document or a list; an empty value becomes an empty list.
        const papers = recordsSent<{ type: string }>([body.profile.verification_document || []].flat());
        sent.verification_document = draftPapers(profile.draft_detail?.verification_document, papers, caller.userId);
      }
      profile.draft_detail = sent;
    }
    if (body.organization) organization.draft_detail = contact;
    return { message: 'Your draft is saved' };
  },
  'PATCH NET/sn-org-profile/media/:id': call => {
    const profile = ownProfile(call, call.params['id']);
    const type = String(call.body.type);
    // Only the one type from the body is handed over for replacement, unlike the change request,
    // which names both page pictures.
    changeBusiness(call, profile, { media: replaceMedia(profile.media, [type], takeMedia(call.world, call.body.media)) });
    return {};
  },

  'GET ACC/tasks/:key': call => {
    const { _id, task_key, task_status } = taskOf(call);
    return { task_data: { task_key }, task_response_data: { _id, task_status } };
  },
  // The documents are asked for, but nobody waits for them.
  'POST ACC/tasks/:key': call => {
    const { world, caller } = call;
    const task = taskOf(call);
    const profile = profileOf(world, businessOf(caller));
    const [tier, present] = [tierOf(task.task_key), tierOf(profile.tier)];
    // A business at order 2 is refused here for orders 1 and 2; the next check then lets through
    // only the tier directly after its present one.
    if (present.order >= tier.order) refuse('Your business has reached this tier already');
    if (present.extension?.next_bucket_name !== tier.bucket_name || tier.bucket_status === 'Upcoming')
      refuse('Your business cannot apply for this tier yet');
    // A 'Rejected' row passes, which is how a business applies again.
    if (task.task_status === 'Submitted') refuse('Your application is being checked');
    // A function rather than a value, because it is asked again when the application is decided
    // and the profile may have changed by then.
    const isComplete = () => upgradeProgress({ profile: viewProfile(call, profile) }).isComplete;
    if (!isComplete()) refuse('Fill in your business details and photos first');
    // Others read of its tier that its documents are checked.
    if (!['Pending', 'Approved'].includes(profile.kycStatus ?? '')) refuse('Please verify your identity first');
    if (!isNameChecked(world, profile)) refuse('Please add the documents of your business first');
    // Set before the delayed step is scheduled, so a second request in the meantime is refused and
    // only one decision is under way.
    task.task_status = 'Submitted';
    const look = (): void => {
      // A pending identity check postpones the decision: the first look comes after 20, then
      // further ones at 30, 40 and so on until the status changes.
      if (profile.kycStatus === 'Pending') return world.later(10, look);
      const steps = `${routingURL.UpgradeBenefitsPage}/${task.task_key}`;
      const pictures = [...profile.media, ...profile.shop_office, ...profile.warehouse];
      // Comes before the pictures, so a business that fails on both counts is told about
      // verification first.
      if (!isVerified(world, profile)) {
        task.task_status = 'Rejected';
        return notify(
          world,
          profile.organization,
          'Your application was sent back',
          'Have your business verified, then apply again.',
          steps,
        );
      }
      // What was taken away since is not there to be looked at.
      if (!isComplete() || pictures.some(picture => isBlurred(world, picture))) {
        task.task_status = 'Rejected';
        return notify(world, profile.organization, 'Your application was sent back', 'Send sharper photos and apply again.', steps);
      }
      // Reached only when verification, completeness and pictures all hold at this moment. The
      // task's status is left alone.
      profile.tier = task.task_key;
      grantAllowances(world, profile.organization, task.task_key);
      notify(world, profile.organization, `You are ${tier.bucket_name} now`, 'Your business has reached the next tier.', steps);
    };
    world.later(20, look);
    return {};
  },
};
export default profileChanges;
