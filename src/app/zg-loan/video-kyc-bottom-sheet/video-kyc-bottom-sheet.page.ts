import { Component, inject } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';

/** Lists what a borrower should have at hand for the lender's video call. */
@Component({
  selector: 'app-video-kyc-bottom-sheet',
  imports: [BaseModule, SheetComponent],
  templateUrl: './video-kyc-bottom-sheet.page.html',
})
export class VideoKycBottomSheetPage {
  private readonly overlays = inject(Overlays);

  readonly needed = [
    { icon: 'document-text-outline', word: 'video-kyc-papers' },
    { icon: 'sunny-outline', word: 'video-kyc-light' },
    { icon: 'wifi-outline', word: 'video-kyc-connection' },
  ];

  closeBottomSheet(): void {
    void this.overlays.close();
  }
}
