import {
  afterNextRender,
  type AfterViewInit,
  ApplicationRef,
  Component,
  effect,
  type EffectRef,
  ElementRef,
  inject,
  input,
  type OnDestroy,
} from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import type { PagedList } from '@app/core/paged-list';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { scrollerOf } from './list-start';

/**
 * After the rows of a `PagedList`: asks for the next page when the user comes near, also when the rows don't fill the
 * screen, and offers to try again when a page failed.
 */
@Component({
  selector: 'app-list-end',
  imports: [IonSpinner, NotTranslatePipe],
  template: `
    @if (list().rows().length && list().state() === 'failed') {
      <button class="btn text" type="button" (click)="list().retry()">{{ 'More did not load. Try again' | notTranslate }}</button>
    } @else if (list().rows().length && list().hasMore) {
      <p class="loading-more" role="status">
        <ion-spinner name="bubbles" [paused]="list().state() !== 'more'" aria-hidden="true" /> {{ 'Loading more data...' | notTranslate }}
      </p>
    }
  `,
})
export class ListEndComponent implements AfterViewInit, OnDestroy {
  readonly list = input.required<PagedList<unknown>>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(ApplicationRef).injector;
  private watch?: IntersectionObserver;
  private hold?: EffectRef;

  constructor() {
    // The end may still be in sight after further rows, which is no news to the watch.
    effect(() => {
      this.list().rows();
      this.watch?.unobserve(this.host);
      this.watch?.observe(this.host);
    });
  }
  async ngAfterViewInit(): Promise<void> {
    const root = await scrollerOf(this.host);
    // After a long task it tells several changes at once, of which the last one counts.
    const look = (changes: IntersectionObserverEntry[]) => changes.at(-1)!.isIntersecting && this.list().more();
    this.watch = new IntersectionObserver(look, { root, rootMargin: '0px 0px 100px' });
    this.watch.observe(this.host);
    if (root && !CSS.supports('overflow-anchor', 'auto')) this.holdPlace(root);
  }
  ngOnDestroy(): void {
    this.watch?.disconnect();
    this.hold?.destroy();
  }

  /** On iPhones rows that come in above the reader would push them down. */
  private holdPlace(scroller: Element): void {
    const { injector } = this;
    // With the injector of the app it runs before the new rows are drawn, not after.
    this.hold = effect(
      () => {
        this.list().rows();
        const { left, top, width, height } = scroller.getBoundingClientRect();
        // Another page may still lie above it.
        const read = document.elementsFromPoint(left + width / 2, top + height / 2).find(part => this.host.parentElement?.contains(part));
        const before = read?.getBoundingClientRect().top ?? 0;
        const stay = () => {
          if (read?.isConnected && scroller.scrollTop) scroller.scrollTop += read.getBoundingClientRect().top - before;
        };
        afterNextRender(stay, { injector });
      },
      { injector },
    );
  }
}
