import { Component, ElementRef, inject, input } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { pictureAddress } from '@app/core/pictures';
import { UtilService } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { MediaComponent } from '@app/ui/media.component';

/**
 * Shows stored pictures and films on the whole screen:
 * `overlays.modal('PostDetailViewPage', { media: post.media, at: 1 })`, with entries in the form that records have.
 */
@Component({
  selector: 'app-post-detail-view',
  imports: [BaseModule, MediaComponent],
  templateUrl: './post-detail-view.page.html',
  styleUrl: './post-detail-view.page.scss',
})
export class PostDetailViewPage {
  private readonly overlays = inject(Overlays);
  private readonly util = inject(UtilService);

  readonly media = input<readonly unknown[]>([]);
  /** The entry that was tapped, which shows first. */
  readonly at = input(0);

  constructor() {
    const { nativeElement: page } = inject<ElementRef<HTMLElement>>(ElementRef);
    // Until the viewer opens nothing in it has a width.
    const opened = new ResizeObserver(() => {
      const list = page.querySelector('ul');
      if (!list?.clientWidth) return;
      list.scrollLeft = this.at() * list.clientWidth;
      opened.disconnect();
    });
    opened.observe(page);
  }

  ionViewWillEnter(): void {
    this.util.getStatusBar('#181818');
  }

  /** What isn't a picture may be a document. */
  openFile(index: number): void {
    const mediaURL = pictureAddress(this.media().filter(pictureAddress)[index]);
    void this.overlays.modal('PreviewFilePage', { file: { name: mediaURL, mediaURL } });
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
