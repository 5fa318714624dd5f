import {
  booleanAttribute,
  Component,
  type ElementRef,
  HostListener,
  inject,
  input,
  type OnChanges,
  type OnDestroy,
  output,
  signal,
  type SimpleChanges,
  viewChild,
} from '@angular/core';
import { DomSanitizer, type SafeResourceUrl } from '@angular/platform-browser';
import type { FrameBridgeMessage } from '@app/core/framed';
import { inLanguage } from '@app/core/words';
import { Outside } from '@app/device/outside';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { ErrorComponent } from './error.component';
import { SkeletonComponent } from './skeleton.component';

/** Milliseconds after which the user hears that nothing has come yet. */
const LATE = 8000;

/**
 * A module of the platform or of a partner, shown inside the page. It fills what is around it, and is heard and told
 * only as long as it shows a page of the origin that it began with.
 */
@Component({
  selector: 'app-frame',
  imports: [ErrorComponent, NotTranslatePipe, SkeletonComponent],
  host: { '[attr.title]': 'null' },
  styles: `
    :host {
      position: relative;
      display: block;
      height: 100%;
    }
    iframe {
      position: absolute;
      inset: 0;
      width: 100%;
      height: 100%;
      border: 0;
    }
    .again {
      position: absolute;
      inset: auto 0 0;
      display: flex;
      align-items: center;
      gap: 12px;
      padding: 4px 16px;
      border-top: var(--zg-hair);
      background: var(--zg-wash);
      font: var(--zg-t-s);
    }
  `,
  template: `
    @if (failure()) {
      <app-error [error]="failure()" (retry)="open()" />
    } @else {
      @if (isLoading()) {
        <div class="sec"><app-skeleton kind="text" [count]="6" /></div>
      }
      <!-- Each try has a frame of its own: one that moves on would add a step to the way back. -->
      @for (source of [source()]; track source) {
        @if (!isTrusted()) {
          <!-- It may do its own work and open pages beside the app, but never take the app's place. -->
          <iframe
            #frame
            [src]="source"
            [title]="title()"
            sandbox="allow-scripts allow-same-origin allow-forms allow-modals allow-downloads allow-popups allow-popups-to-escape-sandbox"
            referrerpolicy="no-referrer"
            (load)="hasLoaded(frame)"
          ></iframe>
        } @else if (records()) {
          <iframe
            #frame
            [src]="source"
            [title]="title()"
            allow="camera; microphone; geolocation; fullscreen; clipboard-write"
            referrerpolicy="no-referrer"
            (load)="hasLoaded(frame)"
          ></iframe>
        } @else {
          <iframe #frame [src]="source" [title]="title()" referrerpolicy="no-referrer" (load)="hasLoaded(frame)"></iframe>
        }
      }
      @if (isLate()) {
        <!-- Over the frame, which may show a page that can be used although not all of it has come. -->
        <div class="again" role="status">
          <span class="grow">{{ 'page-takes-long' | notTranslate }}</span>
          <button class="link" type="button" (click)="open()">{{ 'Try again' | notTranslate }}</button>
        </div>
      }
    }
  `,
})
export class FrameComponent implements OnChanges, OnDestroy {
  private readonly outside = inject(Outside);
  private readonly sanitizer = inject(DomSanitizer);

  /** A web address. Whoever gives it answers for what it leads to. */
  readonly address = input.required<string>();
  /** What the module is, for those who hear the page. */
  readonly title = input('');
  /** The platform's own, or one that the settings name. Any other can do less. */
  readonly isTrusted = input(true);
  /** It may ask for the camera, the microphone and the place, as far as the phone has allowed them to the app as a whole. */
  readonly records = input(false, { transform: booleanAttribute });
  /** A page has loaded in it: the first one, and each one that the module moves on to. */
  readonly loaded = output<void>();
  readonly told = output<FrameBridgeMessage>();

  private readonly frame = viewChild<ElementRef<HTMLIFrameElement>>('frame');

  readonly source = signal<SafeResourceUrl | undefined>(undefined);
  readonly isLoading = signal(true);
  readonly failure = signal<unknown>(undefined);
  readonly isLate = signal(false);
  private late?: ReturnType<typeof setTimeout>;
  private endLoad: () => void = () => undefined;

  ngOnChanges({ address }: SimpleChanges): void {
    if (address) void this.open();
  }
  ngOnDestroy(): void {
    this.source.set(undefined);
    clearTimeout(this.late);
  }

  async open(): Promise<void> {
    const address = this.isTrusted() ? inLanguage(this.address()) : this.address();
    const source = this.sanitizer.bypassSecurityTrustResourceUrl(address);
    this.source.set(source);
    this.isLoading.set(true);
    this.isLate.set(false);
    this.failure.set(undefined);
    clearTimeout(this.late);
    this.late = setTimeout(() => this.isLate.set(true), LATE);
    const load = new Promise<void>(done => (this.endLoad = done));
    try {
      // To a frame the browser's own page about a lost connection has loaded like any other.
      await Promise.all([this.outside.reach(this.address()), load]);
      if (source !== this.source()) return;
      this.isLoading.set(false);
      this.loaded.emit();
    } catch (failure) {
      if (source !== this.source()) return;
      this.failure.set(failure);
    }
    clearTimeout(this.late);
    this.isLate.set(false);
  }

  hasLoaded(frame: HTMLIFrameElement): void {
    // A frame begins with an empty page of the app's own, which loads before anything else here knows the frame.
    if (frame.contentDocument?.URL === 'about:blank') return;
    if (this.isLoading()) this.endLoad();
    else this.loaded.emit();
  }

  tell(message: object): void {
    this.frame()?.nativeElement.contentWindow?.postMessage(message, new URL(this.address()).origin);
  }

  @HostListener('window:message', ['$event'])
  heard({ source, origin, data }: MessageEvent<unknown>): void {
    const isItsOwn = !!source && source === this.frame()?.nativeElement.contentWindow && origin === new URL(this.address()).origin;
    if (isItsOwn && data && typeof data === 'object') this.told.emit(data);
  }
}
