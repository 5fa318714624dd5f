import { type AfterViewInit, Component, computed, inject, input, viewChild } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map, tap } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import type { HostedVideo } from '@app/records/hosted';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';
import { VideoComponent } from '@app/ui/video.component';
import { BaseModule } from '@app/ui/base.module';

const FREIGHT = 'freight_forwarding_detail_video';

/** Plays a tutorial video, named by the type of its hosted entry. The caller must pause `WebService.video` after this page has closed. */
@Component({
  selector: 'app-video-player',
  imports: [BaseModule, VideoComponent],
  templateUrl: './video-player.page.html',
  styles: ':host { container-type: inline-size; } app-video { --video-height: 56.25cqi; }',
})
export class VideoPlayerPage implements AfterViewInit {
  private readonly voriz = inject(VorizApiService);
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);

  readonly video_type = input('');
  readonly player = viewChild.required(VideoComponent);

  readonly servicesVideo = () =>
    this.voriz.vorizZoltraService<HostedVideo>({ type: this.video_type() }).pipe(
      map(({ value }) => (value?.video_url ? value : undefined)),
      tap(film => film && this.player().loadstart()),
    );
  readonly videoDec = new LoadedRecord(this.servicesVideo, { once: true });
  /** The video's details haven't loaded yet. */
  readonly hidevideo = computed(() => !this.videoDec.value());

  ngAfterViewInit(): void {
    this.web.video = this.player().element;
  }
  ionViewWillEnter(): void {
    // The page was opened by its address, which doesn't say what to play.
    if (!this.video_type()) return void this.nav.navigateRoot(`/${routingURL.HomePage}`, { replaceUrl: true });
    if (this.video_type() === FREIGHT) this.util.getStatusBar('#f9d42a');
  }

  vidEnded(): void {
    if (this.video_type() === FREIGHT) void this.nav.navigateForward(`/${routingURL.FfLandingPage}`);
    this.player().pause();
  }

  dismiss(type: string): void {
    this.player().pause();
    void this.overlays.close();
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: 'Video Player Page', userAction: `Tap on ${type}` });
  }
}
