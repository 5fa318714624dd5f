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
import type { FrameBridgeMessage } from '@app/core/frame-bridge';
import { withLanguage } from '@app/core/words';
import { Outside } from '@app/device/outside';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { ErrorComponent } from './error.component';
import { SkeletonComponent } from './skeleton.component';

/** After this many milliseconds the user is told that the page takes long. */
const SLOW_LOAD_TIME = 8000;

/**
 * A page of the platform or of a partner in an iframe that fills its container. Messages are exchanged with it only
 * while it shows a page of the origin that it started with.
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
      <!-- Each attempt gets a new iframe: navigating the old one would add an entry to the browser's history. -->
      @for (source of [source()]; track source) {
        @if (!isTrusted()) {
          <!-- The sandbox allows scripts and new windows, but the page can't replace the app. -->
          <iframe
            #frame
            [src]="source"
            [title]="title()"
            sandbox="allow-scripts allow-same-origin allow-forms allow-modals allow-downloads allow-popups allow-popups-to-escape-sandbox"
            referrerpolicy="no-referrer"
            (load)="onFrameLoad(frame)"
          ></iframe>
        } @else if (hasDeviceAccess()) {
          <iframe
            #frame
            [src]="source"
            [title]="title()"
            allow="camera; microphone; geolocation; fullscreen; clipboard-write"
            referrerpolicy="no-referrer"
            (load)="onFrameLoad(frame)"
          ></iframe>
        } @else {
          <iframe #frame [src]="source" [title]="title()" referrerpolicy="no-referrer" (load)="onFrameLoad(frame)"></iframe>
        }
      }
      @if (isSlow()) {
        <!-- Lies over the iframe, because its page may be usable before everything has loaded. -->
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

  /** The caller must make sure that this is a web address, because Angular doesn't check it here. */
  readonly address = input.required<string>();
  /** The name of the page for screen readers. */
  readonly title = input('');
  /** False for a page that may come from anybody: it runs in a sandbox, without access to the device. */
  readonly isTrusted = input(true);
  /** The page may request camera, microphone and location, if the phone has granted them to the app. */
  readonly hasDeviceAccess = input(false, { transform: booleanAttribute });
  /** A page has loaded in the iframe: the first one, or one that it navigated to. */
  readonly loaded = output<void>();
  readonly messageReceived = output<FrameBridgeMessage>();

  private readonly frame = viewChild<ElementRef<HTMLIFrameElement>>('frame');

  readonly source = signal<SafeResourceUrl | undefined>(undefined);
  readonly isLoading = signal(true);
  readonly failure = signal<unknown>(undefined);
  readonly isSlow = signal(false);
  private slowTimer?: ReturnType<typeof setTimeout>;
  private resolveLoad: () => void = () => undefined;

  ngOnChanges({ address }: SimpleChanges): void {
    if (address) void this.open();
  }
  ngOnDestroy(): void {
    this.source.set(undefined);
    clearTimeout(this.slowTimer);
  }

  async open(): Promise<void> {
    const address = this.isTrusted() ? withLanguage(this.address()) : this.address();
    const source = this.sanitizer.bypassSecurityTrustResourceUrl(address);
    this.source.set(source);
    this.isLoading.set(true);
    this.isSlow.set(false);
    this.failure.set(undefined);
    clearTimeout(this.slowTimer);
    this.slowTimer = setTimeout(() => this.isSlow.set(true), SLOW_LOAD_TIME);
    const load = new Promise<void>(done => (this.resolveLoad = done));
    try {
      // The browser's error page about a lost connection also fires `load`, so the address is requested separately.
      await Promise.all([this.outside.reach(this.address()), load]);
      if (source !== this.source()) return;
      this.isLoading.set(false);
      this.loaded.emit();
    } catch (failure) {
      if (source !== this.source()) return;
      this.failure.set(failure);
    }
    clearTimeout(this.slowTimer);
    this.isSlow.set(false);
  }

  onFrameLoad(frame: HTMLIFrameElement): void {
    // A new iframe first fires `load` for its initial empty page.
    if (frame.contentDocument?.URL === 'about:blank') return;
    if (this.isLoading()) this.resolveLoad();
    else this.loaded.emit();
  }

  sendMessage(message: object): void {
    this.frame()?.nativeElement.contentWindow?.postMessage(message, new URL(this.address()).origin);
  }

  @HostListener('window:message', ['$event'])
  receiveMessage({ source, origin, data }: MessageEvent<unknown>): void {
    const isItsOwn = !!source && source === this.frame()?.nativeElement.contentWindow && origin === new URL(this.address()).origin;
    if (isItsOwn && data && typeof data === 'object') this.messageReceived.emit(data);
  }
}
