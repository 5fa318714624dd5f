import { Component, inject, type OnInit, signal } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import { storage } from '@app/core/storage';
import { PipeModule } from '@app/pipe.module';
import type { Announcement } from '@app/records/hosted';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { VorizApiService } from '@app/services/voriz-api.service';
import { DialogComponent } from '@app/ui/dialog.component';
import { ErrorComponent } from '@app/ui/error.component';
import { SkeletonComponent } from '@app/ui/skeleton.component';

const PAGE = 'Home Initail Page';

/** What is new in the app. Only its button closes it. */
@Component({
  selector: 'app-home-initail-dialog',
  imports: [DialogComponent, ErrorComponent, PipeModule, SkeletonComponent],
  template: `<app-dialog [title]="'what-is-new' | notTranslate">
    @if (showLoader()) {
      <app-skeleton kind="text" />
    } @else if (failure()) {
      <app-error [error]="failure()" (retry)="load()" />
    }
    @for (popup of popupContentList(); track $index) {
      <section>
        @if (popup.picture) {
          <img [src]="popup.picture" alt="" (error)="popup.picture = undefined" />
        }
        <h3>{{ popup.title | notTranslate }}</h3>
        <p>{{ popup.text | notTranslate }}</p>
      </section>
    }
    <button class="btn" [class.line]="failure()" type="button" data-way-out (click)="onNoClick()">{{ 'close' | notTranslate }}</button>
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
export class HomeInitailDialogComponent implements OnInit {
  private readonly voriz = inject(VorizApiService);
  private readonly _aws = inject(AwsEventService);
  private readonly dialog = new Dialog();

  readonly showLoader = signal(true);
  readonly failure = signal<unknown>(undefined);
  popupList?: { data?: Announcement[] };
  readonly popupContentList = signal<Announcement[]>([]);

  constructor() {
    this.dialog.disableClose = true;
  }
  ngOnInit(): void {
    this.load();
  }

  load(): void {
    this.showLoader.set(true);
    this.failure.set(undefined);
    this.voriz.vorizServicePopup<{ data?: Announcement[] }>({ type: 'popup' }).subscribe({
      next: answer => {
        this.showLoader.set(false);
        this.popupList = answer;
        this.popupContentList.set(answer?.data ?? []);
      },
      error: (failure: unknown) => {
        this.showLoader.set(false);
        this.failure.set(failure);
      },
    });
  }

  onNoClick(): void {
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: PAGE, userAction: 'Close Home Initail' });
    this.dialog.close();
    // Installed versions know this spelling.
    storage.setText('homeInitial', 'flase');
  }
}
