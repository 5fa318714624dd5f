import { Component, computed, type ElementRef, input, type OnDestroy, output, signal, viewChild } from '@angular/core';
import { webAddress } from '@app/device/outside';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** Lets the film load before it begins. */
const START = 2500;

/**
 * A film that `loadstart` begins. A shimmer holds its place until it plays. Without `controls` it takes no taps and can
 * only be closed, with the page that shows it.
 */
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
  /** Where the film lies: a web address, or nothing plays. */
  readonly src = input<string | null>();
  readonly controls = input(false);
  readonly finished = output<void>();

  private readonly video = viewChild.required<ElementRef<HTMLVideoElement>>('video');
  private start?: ReturnType<typeof setTimeout>;

  readonly address = computed(() => webAddress(this.src()));
  /** Until it plays. */
  readonly loading = signal(true);
  readonly isBroken = signal(false);

  get element(): HTMLVideoElement {
    return this.video().nativeElement;
  }

  ngOnDestroy(): void {
    this.pause();
  }

  loadstart(): void {
    clearTimeout(this.start);
    this.start = setTimeout(() => void this.play(), START);
  }
  /** Also keeps it from beginning. */
  pause(): void {
    clearTimeout(this.start);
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
      // Where no tap has allowed sound it plays without. All else is a film that broke, which it says itself, or was paused.
      if ((refusal as Error).name !== 'NotAllowedError') return;
      this.element.muted = true;
      await this.element.play().catch(() => undefined);
    }
    this.loading.set(false);
  }
}
