import { map, type Observable } from 'rxjs';
import { storage } from '@app/core/storage';
import type { Proof, VerificationDocument } from '@app/records/verification';
import type { WebService } from '@app/services/web.service';
import { documentsOnRecord } from './documents-on-record';
import { storedFile } from './stored-file';

/** A document of the profile or of a draft, as forms hold and send it. */
export function storedDocument(document: VerificationDocument): VerificationDocument {
  const { type, proof_type, proof_id, proof_document_number, media, proof_verification, comments } = document;
  const files = (media ?? []).map(file => ({ ...storedFile(file), type: 'image', visibility: 'Public' }));
  return { type, proof_type, proof_id, proof_document_number, media: files, proof_verification, comments };
}

/** What the KYC form of the signed-in user holds now: where a colleague stands for the business, these are other papers. */
export const ownDocuments = (web: WebService, asked: readonly Proof[]): Observable<VerificationDocument[]> =>
  web.getProfileDetail(storage.record('sn-org-profile')?._id ?? '').pipe(map(({ data }) => documentsOnRecord(asked, data.documents)));

/** What the platform holds of the signed-in business now. */
export const storedDocuments = (web: WebService): Observable<VerificationDocument[]> =>
  web
    .getProfileDetail(storage.record('sn-org-profile')?._id ?? '')
    .pipe(map(({ data }) => (data.verification_document ?? []).map(storedDocument)));
