import { Component, inject, input, viewChild } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { PipeModule } from '@app/pipe.module';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { VideoComponent } from '@app/ui/video.component';

const PAGE = 'Bottom Sheet Video Page';

/** Plays a video from the home page and closes at its end: `overlays.modal('BottomSheetVideoPlayerPage', { video_Url })`. */
@Component({
  selector: 'app-bottom-sheet-video-player',
  imports: [PipeModule, VideoComponent],
  template: `
    <app-video [src]="video_Url()" (finished)="dismiss()" />
    <button class="btn line" type="button" (click)="dismiss()">{{ 'close' | notTranslate }}</button>
  `,
  styles: `
    :host {
      display: block;
      padding-bottom: max(16px, var(--ion-safe-area-bottom, 0px));
    }
    button {
      width: calc(100% - 32px);
      margin: 16px 16px 0;
      border-radius: var(--zg-r-full);
    }
  `,
})
export class BottomSheetVideoPlayerPage {
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);

  readonly video_Url = input<string>();
  readonly player = viewChild.required(VideoComponent);

  ionViewWillEnter(): void {
    this.player().loadstart();
  }

  dismiss(): void {
    this.player().pause();
    void this.overlays.close();
    this.videoCloseEvent();
  }
  videoCloseEvent(): void {
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: PAGE, userAction: 'Tap on Close' });
  }
}
