import { Component, inject } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import { nextTierLabel, nextTierKey } from '@app/core/usage-limit';
import { PipeModule } from '@app/pipe.module';
import type { Profile } from '@app/records/people';
import { UtilService } from '@app/services/util.service';
import { DialogComponent } from '@app/ui/dialog.component';

/** Tells a Basic business that wants to post to the feed that it must become Silver first. */
@Component({
  selector: 'app-post-card-basic-dialog',
  imports: [DialogComponent, PipeModule],
  template: `<app-dialog [title]="'silver-businesses-post' | notTranslate">
    <p>{{ 'silver-businesses-post-text' | notTranslate }}</p>
    <button class="btn line" type="button" data-way-out (click)="onNoClick()">{{ 'close' | notTranslate }}</button>
    @if (nextTierLabel) {
      <button class="btn" type="button" (click)="upgradeSilverBenefits()">{{ nextTierLabel }}</button>
    }
  </app-dialog>`,
})
export class PostCardBasicDialogComponent {
  private readonly dialog = new Dialog<{ profileData?: Profile }>();
  private readonly util = inject(UtilService);
  readonly data = this.dialog.data;
  readonly nextTierLabel = nextTierLabel();

  upgradeSilverBenefits(): void {
    this.onNoClick();
    void this.util.upgradeToSilver(nextTierKey(), this.data.profileData);
  }
  onNoClick(): void {
    this.dialog.close();
  }
}
