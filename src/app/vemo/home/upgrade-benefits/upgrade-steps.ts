import { translate } from '@app/core/words';
import type { Profile } from '@app/records/people';
import type { FieldStatus, Proof } from '@app/records/verification';
import type { Detail, Photo, upgradeProgress } from './upgrade-progress';

/** The translation keys of everything that can be missing. */
const NAMES: Record<Detail | 'business_categories' | Photo, string> = {
  about_us: 'about-the-business',
  business_name: 'business-name',
  organization_id: 'whole-address',
  organization_email: 'email',
  organization_phone_number: 'phone-number',
  business_started_year: 'year-of-establishment',
  trader_type: 'kind-of-trade',
  payment_terms: 'payment-terms',
  languages_spoken: 'languages-spoken',
  payment_modes: 'payment-modes',
  business_categories: 'product-lines',
  shop_office: 'photos-of-your-shop',
  warehouse: 'photos-of-your-warehouse',
  media: 'logo',
};

export interface ChecklistStep {
  name: 'business-details' | 'photos-and-links' | 'documents';
  /** Undefined until the list of documents has loaded. */
  percent?: number;
  text: string;
  isRejected?: boolean;
}

interface ChecklistData {
  progress: ReturnType<typeof upgradeProgress>;
  profile?: Profile;
  /** The required documents. */
  proofs?: readonly Proof[];
  /** The list of the required documents has failed to load. */
  isListMissing?: boolean;
  /** The results of the check of submitted documents. */
  documentStatuses: readonly FieldStatus[];
}

/** The three steps to the next tier, each with a text about what is missing. */
export function stepsOf({ progress, profile, proofs, documentStatuses, isListMissing }: ChecklistData): ChecklistStep[] {
  const { silver_business_per, upload_photos_per, submit_document_per, missingDetails, missingPhotos, proved } = progress;
  const isRejected = documentStatuses.some(field => field.request_status === 'Rejected');
  const documents = () => {
    if (isRejected) return translate('a-document-was-refused');
    if (profile && !profile.legalTypeId) return translate('choose-your-legal-type');
    if (isListMissing) return translate('did-not-load');
    if (!proofs?.length) return '';
    return translate('documents-there', { count: proved, of: proofs.length });
  };
  // The form for the details also requires product lines, which the tier doesn't.
  const hasProductLines = !!profile?.business_categories?.length;
  const details = missingDetails.length && !hasProductLines ? [...missingDetails, 'business_categories' as const] : missingDetails;
  return [
    { name: 'business-details', percent: silver_business_per, text: profile ? missingText(details) : '' },
    { name: 'photos-and-links', percent: upload_photos_per, text: profile ? missingText(missingPhotos) : '' },
    { name: 'documents', percent: proofs || !profile?.legalTypeId ? submit_document_per : undefined, isRejected, text: documents() },
  ];
}

function missingText(things: readonly (keyof typeof NAMES)[]): string {
  if (!things.length) return translate('all-is-there');
  const names = things.slice(0, 3).map(thing => translate(NAMES[thing]));
  const more = things.length - names.length;
  return translate('still-missing', { things: names.join(', ') + (more ? ` +${more}` : '') });
}
