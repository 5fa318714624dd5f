import { entriesOf } from '@app/core/entries';
import type { KycDocument, Proof, VerificationDocument } from '@app/records/verification';

/** The stored documents of a user's KYC, one for each proof. Of several, the type that the proof lists first wins. */
export function documentsOnRecord(proofs: readonly Proof[], documents?: readonly KycDocument[] | null): VerificationDocument[] {
  const stored = entriesOf(documents);
  const found = new Map<string, VerificationDocument>();
  for (const { documents_sub_type } of proofs) {
    const document = documents_sub_type.flatMap(({ text }) => stored.filter(({ documentType }) => documentType === text))[0];
    if (!document || found.has(document.documentSubType)) continue;
    found.set(document.documentSubType, {
      type: document.documentSubType,
      proof_type: document.documentType,
      proof_id: document.documentTypeId,
      proof_document_number: document.proof_document_number,
      media: document.documentURL.map(({ media: { type, visibility, _id, media_url } }) => ({
        type,
        visibility,
        media_id: _id,
        media_url,
      })),
      _id: document._id,
    });
  }
  return [...found.values()];
}
