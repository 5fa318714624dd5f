import { Component, computed, type ElementRef, input, type OnDestroy, output, signal, viewChild } from '@angular/core';
import { webAddress } from '@app/device/outside';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** How long the video may load before it starts, in milliseconds. */
const START_DELAY = 2500;

/** A video that starts after a call of `loadstart`. A shimmer holds its place until it plays. Without `controls` it ignores taps. */
@Component({
  selector: 'app-video',
  imports: [NotTranslatePipe],
  styles: `
    :host:not([hidden]) {
      display: block;
    }
    video {
      display: block;
      width: 100%;
    }
    .untouched {
      pointer-events: none;
    }
    .sk {
      height: var(--video-height, 290px);
      border-radius: 0;
    }
    [hidden] {
      display: none;
    }
  `,
  template: `
    @if (isBroken()) {
      <div class="none" role="alert">
        <h2>{{ 'video-did-not-load' | notTranslate }}</h2>
        <button class="btn line" type="button" (click)="retry()">{{ 'try-again' | notTranslate }}</button>
      </div>
    } @else if (loading()) {
      <div class="sk"></div>
    }
    <video
      #video
      playsinline
      disablepictureinpicture
      controlslist="nodownload noremoteplayback"
      preload="auto"
      [attr.src]="address()"
      [controls]="controls()"
      [class.untouched]="!controls()"
      [hidden]="loading() || isBroken()"
      (ended)="finished.emit()"
      (error)="isBroken.set(true)"
    ></video>
  `,
})
export class VideoComponent implements OnDestroy {
  /** The web address of the video. Without a valid one, the video counts as broken. */
  readonly src = input<string | null>();
  readonly controls = input(false);
  readonly finished = output<void>();

  private readonly video = viewChild.required<ElementRef<HTMLVideoElement>>('video');
  private startTimer?: ReturnType<typeof setTimeout>;

  readonly address = computed(() => webAddress(this.src()));
  /** True until the video plays. */
  readonly loading = signal(true);
  readonly isBroken = signal(false);

  get element(): HTMLVideoElement {
    return this.video().nativeElement;
  }

  ngOnDestroy(): void {
    this.pause();
  }

  loadstart(): void {
    clearTimeout(this.startTimer);
    this.startTimer = setTimeout(() => void this.play(), START_DELAY);
  }
  /** Also cancels a start that is still pending. */
  pause(): void {
    clearTimeout(this.startTimer);
    this.element.pause();
  }
  retry(): void {
    this.isBroken.set(false);
    this.loading.set(true);
    this.element.load();
    this.loadstart();
  }

  private async play(): Promise<void> {
    if (!this.address()) {
      this.isBroken.set(true);
      return;
    }
    try {
      await this.element.play();
    } catch (refusal) {
      // Browsers refuse sound without a tap, so the video starts muted. Any other error means that it broke, which its `error` event
      // reports, or was paused.
      if ((refusal as Error).name !== 'NotAllowedError') return;
      this.element.muted = true;
      await this.element.play().catch(() => undefined);
    }
    this.loading.set(false);
  }
}
