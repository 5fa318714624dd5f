import { type Row, table, type World } from '../world';
import { addressOf, files, type Here, type StoredMedia, takeMedia } from './files';

/** A document with which a business proves who it is. */
export interface ProofRow extends Row {
  organization: string;
  /** The key of what is to be proven, such as "pan_card". */
  type: string;
  proof_type: string;
  proof_id: string;
  proof_document_number: string | null;
  media: StoredMedia[];
  review: 'NA' | 'Pending' | 'Accepted' | 'Rejected';
  comments?: string;
  scope: 'business' | 'payment';
}

export const proofs = table<ProofRow>('proof', 70, () => []);

/** Stores the documents that a form sent; one of the same kind takes the place of the older one. */
export function saveProofs(
  world: World,
  organization: string,
  sent: unknown,
  review: ProofRow['review'],
  scope: ProofRow['scope'] = 'business',
): void {
  for (const entry of [sent ?? []].flat() as Partial<ProofRow>[]) {
    const { type = '', proof_type = '', proof_id = '', proof_document_number = null } = entry;
    for (const old of proofs(world).filter(p => p.organization === organization && p.type === type && p.scope === scope))
      proofs(world).remove(old._id);
    const media = takeMedia(world, entry.media);
    proofs(world).add({ organization, type, proof_type, proof_id, proof_document_number, media, review, scope });
  }
}

const of = (world: World, organization: string, scope: ProofRow['scope']) =>
  proofs(world).filter(p => p.organization === organization && p.scope === scope);

/** The documents as lists of proofs show them. */
export const viewProofs = (here: Here, organization: string, scope: ProofRow['scope'] = 'business') =>
  of(here.world, organization, scope).map(({ media, review, ...proof }) => ({
    ...proof,
    proof_verification: review,
    media: media.map(m => ({ type: m.type, visibility: m.visibility, media_id: { _id: m.file, media_url: addressOf(here, m.file) } })),
  }));

/** The same documents as the KYC form fills itself from them. */
export const viewKycDocuments = (here: Here, organization: string) =>
  of(here.world, organization, 'business').map(proof => ({
    _id: proof._id,
    type: proof.type,
    documentType: proof.proof_type,
    documentSubType: proof.type,
    documentTypeId: proof.proof_id,
    proof_document_number: proof.proof_document_number,
    documentURL: proof.media.map(m => ({
      media: {
        _id: m.file,
        type: m.type,
        visibility: m.visibility,
        media_url: addressOf(here, m.file),
        file_name: files(here.world).get(m.file)?.file_name,
      },
    })),
  }));
