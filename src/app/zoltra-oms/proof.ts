import type { Upload, Uploaded } from '@app/core/uploads';
import type { Overlays } from '@app/core/overlays';
import type { PaymentProof } from '@app/records/orders';

/** An uploaded file as the record of a payment carries it. */
export function proofOf({ mediaURL, mime = '', size = 0 }: Uploaded): PaymentProof {
  const [mediaType, mediaFormat = ''] = mime.split('/');
  return {
    type: 'display_picture',
    visibility: 'Public',
    mediaDetail: { mediaUrl: mediaURL, mediaType, mediaFormat, mediaSize: size },
  };
}

/** Shows a document as it was picked, which needs no network. */
export function preview(overlays: Overlays, { sent, name, file }: Upload): void {
  const mediaURL = sent?.mediaURL ?? name;
  void overlays.modal('PreviewFilePage', { file: { name: mediaURL, mediaURL }, localFile: file ?? sent?.mediaURL });
}
