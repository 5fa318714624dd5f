import { Component, inject } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import { LoadedRecord } from '@app/core/loaded-record';
import { storage } from '@app/core/storage';
import { PipeModule } from '@app/pipe.module';
import type { Announcement } from '@app/records/hosted';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { VorizApiService } from '@app/services/voriz-api.service';
import { AwaitedComponent } from '@app/ui/awaited.component';
import { DialogComponent } from '@app/ui/dialog.component';
import { SkeletonComponent } from '@app/ui/skeleton.component';

const PAGE = 'Home Initail Page';

/** Announces what is new in the app. Opens only on the older home (`vemo/home/home`), and only its button closes it. */
@Component({
  selector: 'app-home-initail-dialog',
  imports: [AwaitedComponent, DialogComponent, PipeModule, SkeletonComponent],
  template: `<app-dialog [title]="'what-is-new' | notTranslate">
    @if (popupList.value(); as popupList) {
      @for (popup of popupList.data; track $index) {
        <section>
          @if (popup.picture) {
            <img [src]="popup.picture" alt="" (error)="popup.picture = undefined" />
          }
          <h3>{{ popup.title | notTranslate }}</h3>
          <p>{{ popup.text | notTranslate }}</p>
        </section>
      }
    } @else {
      <app-awaited [record]="popupList"><app-skeleton kind="text" /></app-awaited>
    }
    <button class="btn" [class.line]="popupList.error()" type="button" data-way-out (click)="onNoClick()">
      {{ 'close' | notTranslate }}
    </button>
  </app-dialog>`,
  styles: `
    section + section {
      margin-top: 20px;
    }
    img {
      width: 100%;
      max-height: 180px;
      margin: 12px 0;
      object-fit: cover;
      border-radius: var(--zg-r-m);
    }
    h3 {
      color: var(--zg-ink);
    }
  `,
})
export class HomeInitailDialogComponent {
  private readonly voriz = inject(VorizApiService);
  private readonly _aws = inject(AwsEventService);
  private readonly dialog = new Dialog();

  readonly popupList = new LoadedRecord(() => this.voriz.vorizServicePopup<{ data?: Announcement[] }>({ type: 'popup' }));

  constructor() {
    this.dialog.disableClose = true;
  }

  onNoClick(): void {
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: PAGE, userAction: 'Close Home Initail' });
    this.dialog.close();
    // The misspelling does no harm: the app only checks whether there is a value.
    storage.setText('homeInitial', 'flase');
  }
}
