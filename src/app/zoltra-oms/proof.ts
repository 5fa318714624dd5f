import type { Upload, Uploaded } from '@app/core/uploads';
import type { Overlays } from '@app/core/overlays';
import type { PaymentProof } from '@app/records/orders';

/** Converts an uploaded file to the format of payment records. */
export function proofOf({ mediaURL, mime = '', size = 0 }: Uploaded): PaymentProof {
  const [mediaType, mediaFormat = ''] = mime.split('/');
  return {
    type: 'display_picture',
    visibility: 'Public',
    mediaDetail: { mediaUrl: mediaURL, mediaType, mediaFormat, mediaSize: size },
  };
}

/** Previews a document from the file that the user has picked, which needs no network. */
export function preview(overlays: Overlays, { sent, name, file }: Upload): void {
  const mediaURL = sent?.mediaURL ?? name;
  void overlays.modal('PreviewFilePage', { file: { name: mediaURL, mediaURL }, localFile: file ?? sent?.mediaURL });
}
