import { Component, input, type OnInit } from '@angular/core';
import { PageExit } from '@app/core/page-exit';
import type { MediaItem } from '@app/records/people';
import { BaseModule } from '@app/ui/base.module';
import { HelpComponent } from '@app/ui/help.component';
import { Covers } from '@app/vemo/business-editor/covers';
import { CoversComponent } from '@app/vemo/business-editor/covers.component';

/**
 * Lets the user add and remove the cover pictures of their business page. It doesn't save the list, but closes with it:
 * `overlays.modal<MediaItem[]>('BusinessCardImageModalPage', { profile_id, source_page, businessImage })`.
 */
@Component({
  selector: 'app-business-card-image-modal',
  imports: [BaseModule, CoversComponent, HelpComponent],
  host: { class: 'look-silver' },
  templateUrl: './business-card-image-modal.page.html',
})
export class BusinessCardImageModalPage implements OnInit {
  readonly profile_id = input('');
  readonly source_page = input('');
  readonly businessImage = input<readonly MediaItem[]>();

  readonly covers = new Covers('business_card');
  private readonly exit = new PageExit({ isUnsaved: () => this.covers.isChanged() });

  ngOnInit(): void {
    this.covers.fill((this.businessImage() ?? []).map(({ media_id, mediaURL, type }) => ({ media_id, mediaURL, type })));
  }

  uploadCoverPicture(): void {
    void this.exit.done(this.covers.media());
  }
  dismiss(): void {
    void this.exit.leave();
  }
}
