import { map, type Observable } from 'rxjs';
import { storage } from '@app/core/storage';
import type { VerificationDocument } from '@app/records/verification';
import type { WebService } from '@app/services/web.service';
import { storedFile } from './stored-file';

/** A document of the profile or of a draft, as forms hold and send it. */
export function storedDocument(document: VerificationDocument): VerificationDocument {
  const { type, proof_type, proof_id, proof_document_number, media, proof_verification, comments } = document;
  const files = (media ?? []).map(file => ({ ...storedFile(file), type: 'image', visibility: 'Public' }));
  return { type, proof_type, proof_id, proof_document_number, media: files, proof_verification, comments };
}

/** What the platform holds of the signed-in business now. */
export const storedDocuments = (web: WebService): Observable<VerificationDocument[]> =>
  web
    .getProfileDetail(storage.record('sn-org-profile')?._id ?? '')
    .pipe(map(({ data }) => (data.verification_document ?? []).map(storedDocument)));
