import type { Proof } from '@app/records/verification';
import { profiles } from '../businesses/profiles';
import { SAMPLE_PDF } from '../files';
import { countryProofs } from '../hosted/proofs';
import { accountOf } from '../people/people';
import { BLURRED, type ProofRow, proofs, requiredProofs, type Scope } from './proofs';

/** Users who have applied for the KYC have submitted all documents. If it was rejected, one of the documents is the reason. */
proofs.seed(() => {
  const proof = (organization: string, { documents_key, documents_sub_type: [kind] }: Proof, scope: Scope) => ({
    organization,
    type: documents_key,
    proof_type: kind.text,
    proof_id: kind.proof_id,
    proof_document_number: null as string | null,
    media: kind.photo.map(() => ({ file: SAMPLE_PDF, type: 'image', visibility: 'Public' })),
    review: 'Accepted' as ProofRow['review'],
    scope,
  });
  const ofKyc = profiles
    .filter(p => !!p.kycRequestedBy && !!p.kycStatus && !!p.legal_type && (p.legal_type === 'sdn-bhd' || !!p.ie_number))
    .flatMap(profile =>
      requiredProofs(profile).map((asked, i) => ({
        ...proof(profile.organization, asked, 'business'),
        ...(asked.documents_key === 'trade_proof' && { proof_document_number: profile.ie_number ?? null }),
        ...(profile.kycStatus === 'Pending' && { review: 'Pending' as const }),
        ...(profile.kycStatus === 'Rejected' && i === 1 && { review: 'Rejected' as const, comments: BLURRED }),
      })),
    );
  // Deccan has also shown that it can pay, but one of these documents was rejected.
  const [deccan] = accountOf('venkat').organizations;
  const [accounts, bank] = countryProofs('payment', '').config.map(asked => proof(deccan, asked, 'payment'));
  return [...ofKyc, accounts, { ...bank, review: 'Rejected' as const, comments: BLURRED }];
});
