import { Component, inject, input } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { phoneText } from '@app/core/phone-text';
import type { OwnerRecord } from '@app/records/people';
import { BaseModule } from '@app/ui/base.module';
import { TileComponent } from '@app/ui/tile.component';

/** The read-only details of one owner of a business, currently unused: `overlays.modal('OwnerDetailViewPage', { ownerDetail })`. */
@Component({
  selector: 'app-owner-detail-view',
  imports: [BaseModule, TileComponent],
  templateUrl: './owner-detail-view.page.html',
  styles: 'p { margin-top: 16px; overflow-wrap: anywhere; white-space: pre-line; }',
})
export class OwnerDetailViewPage {
  readonly ownerDetail = input<OwnerRecord>();

  private readonly overlays = inject(Overlays);

  get phone(): string {
    return phoneText(this.ownerDetail()?.owner_phone_number);
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
