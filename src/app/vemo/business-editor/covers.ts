import { inject, signal } from '@angular/core';
import type { MediaItem } from '@app/records/people';
import { UtilService } from '@app/services/util.service';

/** The covers of a business while they are edited, as `app-covers` shows them: the newest first. */
export class Covers {
  readonly media = signal<MediaItem[]>([]);
  readonly isUploading = signal(false);
  /** Something was added or removed, and not saved. */
  readonly isChanged = signal(false);
  private readonly util = inject(UtilService);

  constructor(private readonly type: 'gallery' | 'business_card') {}

  fill(media: readonly MediaItem[]): void {
    this.media.set([...media]);
    this.isChanged.set(false);
  }
  async pickImage(): Promise<void> {
    if (this.isUploading()) return;
    const picture = await this.util.imagePicker();
    if (!picture) return;
    this.isUploading.set(true);
    try {
      const { mediaId: media_id, mediaURL } = await this.util.uploadBase64File(picture);
      this.media.update(media => [{ media_id, mediaURL, type: this.type }, ...media]);
      this.isChanged.set(true);
    } catch {
      // The upload has said so itself.
    } finally {
      this.isUploading.set(false);
    }
  }
  deletemedia(index: number): void {
    this.media.update(media => media.filter((_, i) => i !== index));
    this.isChanged.set(true);
  }
}
