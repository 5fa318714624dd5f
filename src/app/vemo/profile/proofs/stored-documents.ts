import { map, type Observable } from 'rxjs';
import { storage } from '@app/core/storage';
import type { Proof, VerificationDocument } from '@app/records/verification';
import type { WebService } from '@app/services/web.service';
import { documentsOnRecord } from './documents-on-record';
import { normalizeFile } from './normalize-file';

/** Converts a document of the profile or of a draft to the shape that forms hold and send. */
export function normalizeDocument(document: VerificationDocument): VerificationDocument {
  const { type, proof_type, proof_id, proof_document_number, media, proof_verification, comments } = document;
  const files = (media ?? []).map(file => ({ ...normalizeFile(file), type: 'image', visibility: 'Public' }));
  return { type, proof_type, proof_id, proof_document_number, media: files, proof_verification, comments };
}

/** The documents of the signed-in user's own KYC. They differ from the business's documents if a colleague represents the business. */
export const loadUserDocuments = (web: WebService, proofs: readonly Proof[]): Observable<VerificationDocument[]> =>
  web.getProfileDetail(storage.record('sn-org-profile')?._id ?? '').pipe(map(({ data }) => documentsOnRecord(proofs, data.documents)));

/** The verification documents stored for the user's business. */
export const loadBusinessDocuments = (web: WebService): Observable<VerificationDocument[]> =>
  web
    .getProfileDetail(storage.record('sn-org-profile')?._id ?? '')
    .pipe(map(({ data }) => (data.verification_document ?? []).map(normalizeDocument)));
