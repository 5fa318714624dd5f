import { Component, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import type { HostedVideo } from '@app/records/hosted';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** Videos in which traders tell their success stories. */
@Component({
  selector: 'app-home-videos',
  imports: [IonIcon, NotTranslatePipe],
  host: { '[class.sec]': 'videos().length' },
  template: `
    @if (videos().length) {
      <div class="sec-h">
        <h2>{{ 'success-stories' | notTranslate }}</h2>
      </div>
      <div class="list">
        @for (video of videos(); track $index) {
          <button type="button" (click)="opened.emit(video)">
            <ion-icon name="play-circle-outline" class="play" aria-hidden="true" />
            <span class="grow">
              <b>{{ video.video_tittle | notTranslate }}</b>
              <small>{{ video.video_text | notTranslate }}</small>
            </span>
          </button>
        }
      </div>
    }
  `,
  styles: `
    .play {
      font-size: 32px;
      color: var(--zg-accent);
    }
  `,
})
export class HomeVideosComponent {
  readonly videos = input.required<readonly HostedVideo[]>();
  readonly opened = output<HostedVideo>();
}
