import { Component, ElementRef, inject, input } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { pictureAddress } from '@app/core/pictures';
import { BaseModule } from '@app/ui/base.module';
import { MediaComponent } from '@app/ui/media.component';

/**
 * Shows stored pictures and videos in full screen:
 * `overlays.modal('PostDetailViewPage', { media: post.media, at: 1 })`, with `media` in the shape of stored records.
 */
@Component({
  selector: 'app-post-detail-view',
  imports: [BaseModule, MediaComponent],
  templateUrl: './post-detail-view.page.html',
  styleUrl: './post-detail-view.page.scss',
})
export class PostDetailViewPage {
  private readonly overlays = inject(Overlays);

  readonly media = input<readonly unknown[]>([]);
  /** The index of the tapped entry, which is shown first. */
  readonly at = input(0);

  constructor() {
    const { nativeElement: page } = inject<ElementRef<HTMLElement>>(ElementRef);
    // Until the viewer opens, its elements have no width to scroll by.
    const opened = new ResizeObserver(() => {
      const list = page.querySelector('ul');
      if (!list?.clientWidth) return;
      list.scrollLeft = this.at() * list.clientWidth;
      opened.disconnect();
    });
    opened.observe(page);
  }

  /** Opens an entry that isn't a picture as a document. */
  openFile(index: number): void {
    const mediaURL = pictureAddress(this.media().filter(pictureAddress)[index]);
    void this.overlays.modal('PreviewFilePage', { file: { name: mediaURL, mediaURL } });
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
