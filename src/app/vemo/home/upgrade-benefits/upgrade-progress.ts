import { hasPostalCodes } from '@app/core/postal-codes';
import type { Profile } from '@app/records/people';
import type { Proof, UpgradeTaskRecord } from '@app/records/verification';

/** The fields of the checklist for the next tier, in three parts. */
const CHECKLIST = {
  business_form: [
    'about_us',
    'business_name',
    'organization_id',
    'organization_email',
    'organization_phone_number',
    'business_started_year',
    'trader_type',
    'payment_terms',
    'languages_spoken',
    'payment_modes',
  ],
  upload_photos: ['shop_office', 'warehouse', 'media'],
  submit_documents: ['verification_document'],
} as const;
export type Detail = (typeof CHECKLIST.business_form)[number];
export type Photo = (typeof CHECKLIST.upload_photos)[number];

const ADDRESS = ['organization_address_line1', 'organization_city', 'organization_state', 'organization_country'] as const;

const hasValue = (value: unknown): boolean => (Array.isArray(value) ? value.length > 0 : !!value);
const percent = (done: number, total: number): number => (total ? (100 * done) / total : 0);

function hasDetail(profile: Profile, key: Detail): boolean {
  const organization = profile.organization_id;
  if (key === 'organization_id') {
    const hasCode = hasValue(organization?.organization_pin_code) || !hasPostalCodes(organization?.organization_country);
    return hasCode && ADDRESS.every(part => hasValue(organization?.[part]));
  }
  if (key === 'organization_email' || key === 'organization_phone_number') return hasValue(organization?.[key]);
  return hasValue(profile[key]);
}
function hasPhoto(profile: Profile, slot: Photo): boolean {
  return slot === 'media' ? !!profile.media?.some(photo => photo.type === 'display_picture') : hasValue(profile[slot]);
}
/** The user has chosen the document but not submitted it yet. */
const isUnsent = (state?: string | null): boolean => state === null || state === 'NA';
const isProofSubmitted = (profile: Profile, { documents_key, documents_sub_type }: Proof): boolean =>
  !!profile.verification_document?.some(
    ({ type, proof_id, proof_verification }) =>
      type === documents_key && !isUnsent(proof_verification) && documents_sub_type.some(kind => kind.proof_id === proof_id),
  );

/** The records that decide about the progress, as far as they have loaded. */
interface UpgradeRecords {
  profile?: Profile;
  proofs?: readonly Proof[];
  task?: UpgradeTaskRecord;
}

/**
 * The progress of a business towards the next tier, each part from 0 to 100, and what is still missing. Drafts don't count, and documents
 * are optional.
 */
export function upgradeProgress({ profile, proofs = [], task }: UpgradeRecords) {
  const slots = CHECKLIST.upload_photos.filter(slot => slot !== 'warehouse' || profile?.is_warehouse_available);
  const missingDetails = CHECKLIST.business_form.filter(key => !profile || !hasDetail(profile, key));
  const missingPhotos = slots.filter(slot => !profile || !hasPhoto(profile, slot));
  const proved = proofs.filter(proof => profile && isProofSubmitted(profile, proof)).length;
  const detailCount = CHECKLIST.business_form.length;
  const silver_business_per = percent(detailCount - missingDetails.length, detailCount);
  const upload_photos_per = percent(slots.length - missingPhotos.length, slots.length);
  const isComplete = !missingDetails.length && !missingPhotos.length;
  const status = task?.task_response_data?.task_status;
  return {
    silver_business_per,
    upload_photos_per,
    submit_document_per: percent(proved, proofs.length),
    total: Math.ceil((silver_business_per + upload_photos_per) / 2),
    missingDetails,
    missingPhotos,
    proved,
    isComplete,
    isSubmitted: status === 'Submitted',
    isRejected: status === 'Rejected',
    /** The application has to name its task, so the task must have loaded. */
    canApply: isComplete && !!task && status !== 'Submitted',
  };
}
