import { translate } from '@app/core/words';
import type { Profile } from '@app/records/people';
import type { FieldStatus, Proof } from '@app/records/verification';
import type { Detail, Photo, upgradeProgress } from './upgrade-progress';

/** What each thing that is missing is called. */
const NAMES: Record<Detail | Photo, string> = {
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
  shop_office: 'photos-of-your-shop',
  warehouse: 'photos-of-your-warehouse',
  media: 'logo',
};

export interface Step {
  name: 'business-details' | 'photos-and-links' | 'documents';
  /** Unknown until the list of documents is there. */
  percent?: number;
  text: string;
  isRefused?: boolean;
}

interface Standing {
  progress: ReturnType<typeof upgradeProgress>;
  profile?: Profile;
  /** The documents that are asked for. */
  proofs?: readonly Proof[];
  /** Their list did not load. */
  isListMissing?: boolean;
  /** What became of those that were sent. */
  checked: readonly FieldStatus[];
}

/** The three steps to the next tier, with what each still lacks in words. */
export function stepsOf({ progress, profile, proofs, checked, isListMissing }: Standing): Step[] {
  const { silver_business_per, upload_photos_per, submit_document_per, missingDetails, missingPhotos, proved } = progress;
  const isRefused = checked.some(field => field.request_status === 'Rejected');
  const documents = () => {
    if (isRefused) return translate('a-document-was-refused');
    if (profile && !profile.legalTypeId) return translate('choose-your-legal-type');
    if (isListMissing) return translate('did-not-load');
    if (!proofs?.length) return '';
    return translate(proved === proofs.length ? 'all-is-there' : 'documents-there', { count: proved, of: proofs.length });
  };
  return [
    { name: 'business-details', percent: silver_business_per, text: profile ? missing(missingDetails) : '' },
    { name: 'photos-and-links', percent: upload_photos_per, text: profile ? missing(missingPhotos) : '' },
    { name: 'documents', percent: proofs || !profile?.legalTypeId ? submit_document_per : undefined, isRefused, text: documents() },
  ];
}

function missing(things: readonly (Detail | Photo)[]): string {
  if (!things.length) return translate('all-is-there');
  const names = things.slice(0, 3).map(thing => translate(NAMES[thing]));
  const more = things.length - names.length;
  return translate('still-missing', { things: names.join(', ') + (more ? ` +${more}` : '') });
}
