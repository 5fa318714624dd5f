import { inject } from '@angular/core';
import type { MediaItem } from '@app/records/people';
import { UtilService } from '@app/services/util.service';

/** The covers of a business while they are edited, as `app-covers` shows them: the newest first. */
export class Covers {
  media: MediaItem[] = [];
  isUploading = false;
  /** Something was added or removed, and not saved. */
  isChanged = false;
  private readonly util = inject(UtilService);

  constructor(private readonly type: 'gallery' | 'business_card') {}

  fill(media: readonly MediaItem[]): void {
    this.media = [...media];
    this.isChanged = false;
  }
  async pickImage(): Promise<void> {
    if (this.isUploading) return;
    const picture = await this.util.imagePicker();
    if (!picture) return;
    this.isUploading = true;
    try {
      const { mediaId: media_id, mediaURL } = await this.util.uploadBase64File(picture);
      this.media = [{ media_id, mediaURL, type: this.type }, ...this.media];
      this.isChanged = true;
    } catch {
      // The upload has said so itself.
    } finally {
      this.isUploading = false;
    }
  }
  deletemedia(index: number): void {
    this.media = this.media.filter((_, i) => i !== index);
    this.isChanged = true;
  }
}
