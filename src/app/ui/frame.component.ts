import {
  Component,
  type ElementRef,
  EventEmitter,
  HostListener,
  inject,
  Input,
  type OnChanges,
  type OnDestroy,
  Output,
  type SimpleChanges,
  ViewChild,
} from '@angular/core';
import { DomSanitizer, type SafeResourceUrl } from '@angular/platform-browser';
import { forkJoin, from, Subject, take } from 'rxjs';
import type { FrameBridgeMessage } from '@app/core/framed';
import { Patience } from '@app/core/patience';
import { Outside } from '@app/device/outside';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { ErrorComponent } from './error.component';
import { SkeletonComponent } from './skeleton.component';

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
  `,
  template: `
    @if (failure) {
      <app-error [error]="failure" (retry)="open()" />
    } @else {
      @if (isLoading) {
        <div class="sec">
          <app-skeleton kind="text" [count]="6" />
          @if (waiting.isSlow) {
            <p class="small dim" role="status">{{ 'The connection is slow. We are still trying.' | notTranslate }}</p>
          }
        </div>
      }
      <!-- Another address gets a frame of its own: one that moves on would add a step to the way back. -->
      @for (source of [source]; track source) {
        @if (isTrusted) {
          <iframe
            #frame
            [src]="source"
            [title]="title"
            allow="camera; microphone"
            referrerpolicy="no-referrer"
            (load)="hasLoaded()"
          ></iframe>
        } @else {
          <iframe #frame [src]="source" [title]="title" referrerpolicy="no-referrer" (load)="hasLoaded()"></iframe>
        }
      }
    }
  `,
})
export class FrameComponent implements OnChanges, OnDestroy {
  private readonly outside = inject(Outside);
  private readonly sanitizer = inject(DomSanitizer);

  /** A web address. Whoever gives it answers for what it leads to. */
  @Input({ required: true }) address!: string;
  /** What the module is, for those who hear the page. */
  @Input() title = '';
  /** It may ask for the camera and the microphone, which the phone has allowed the app as a whole. */
  @Input() isTrusted = true;
  /** A page has loaded in it: the first one, and each one that the module moves on to. */
  @Output() readonly loaded = new EventEmitter<void>();
  @Output() readonly told = new EventEmitter<FrameBridgeMessage>();

  @ViewChild('frame') private readonly frame?: ElementRef<HTMLIFrameElement>;

  source?: SafeResourceUrl;
  isLoading = true;
  failure?: unknown;
  readonly waiting = new Patience();
  private readonly loads = new Subject<void>();

  ngOnChanges({ address }: SimpleChanges): void {
    if (!address) return;
    this.source = this.sanitizer.bypassSecurityTrustResourceUrl(this.address);
    void this.open();
  }
  ngOnDestroy(): void {
    this.waiting.leave();
  }

  async open(): Promise<void> {
    this.waiting.leave();
    this.isLoading = true;
    this.failure = undefined;
    try {
      // To a frame the browser's own page about a lost connection has loaded like any other.
      const isThere = await this.waiting.answer(forkJoin([from(this.outside.reach(this.address)), this.loads.pipe(take(1))]));
      if (!isThere) return;
      this.isLoading = false;
      this.loaded.emit();
    } catch (failure) {
      this.failure = failure;
    }
  }

  hasLoaded(): void {
    // A frame begins with an empty page of the app's own.
    if (this.frame?.nativeElement.contentDocument?.URL === 'about:blank') return;
    if (this.isLoading) this.loads.next();
    else this.loaded.emit();
  }

  tell(message: object): void {
    this.frame?.nativeElement.contentWindow?.postMessage(message, new URL(this.address).origin);
  }

  @HostListener('window:message', ['$event'])
  heard({ source, origin, data }: MessageEvent<unknown>): void {
    const isItsOwn = !!source && source === this.frame?.nativeElement.contentWindow && origin === new URL(this.address).origin;
    if (isItsOwn && data && typeof data === 'object') this.told.emit(data);
  }
}
