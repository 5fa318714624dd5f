import type { ProofFile } from '@app/records/verification';

/** Normalises the file of a document, which the platform sends in different shapes. */
export function normalizeFile(file: ProofFile | undefined): { media_id: string; mediaURL: string } {
  const { media_id, media_url, mediaURL } = file ?? {};
  const stored = typeof media_id === 'object' ? media_id : undefined;
  return {
    media_id: stored?._id ?? (media_id as string | undefined) ?? '',
    mediaURL: media_url || mediaURL || stored?.media_url || '',
  };
}
