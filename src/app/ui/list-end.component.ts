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
import { scrollElementOf } from './list-scroll';

/**
 * Placed after the rows of a `PagedList`: loads the next page when the user scrolls near the end or the rows don't fill
 * the screen, and shows a retry button when a page failed.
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
  private observer?: IntersectionObserver;
  private scrollAnchor?: EffectRef;

  constructor() {
    // If the end is still visible after new rows were added, the observer doesn't fire by itself.
    effect(() => {
      this.list().rows();
      this.observer?.unobserve(this.host);
      this.observer?.observe(this.host);
    });
  }
  async ngAfterViewInit(): Promise<void> {
    const root = await scrollElementOf(this.host);
    // After a long task the observer reports several changes at once, of which only the last is current.
    const look = (changes: IntersectionObserverEntry[]) => changes.at(-1)!.isIntersecting && this.list().loadMore();
    this.observer = new IntersectionObserver(look, { root, rootMargin: '0px 0px 100px' });
    this.observer.observe(this.host);
    if (root && !CSS.supports('overflow-anchor', 'auto')) this.keepScrollPosition(root);
  }
  ngOnDestroy(): void {
    this.observer?.disconnect();
    this.scrollAnchor?.destroy();
  }

  /** Keeps the scroll position when rows are inserted above it. Safari has no scroll anchoring. */
  private keepScrollPosition(scroller: Element): void {
    const { injector } = this;
    // With the app's injector the effect runs before the new rows are rendered, not after.
    this.scrollAnchor = effect(
      () => {
        this.list().rows();
        const { left, top, width, height } = scroller.getBoundingClientRect();
        // Another page may still lie above the list.
        const rowInView = document
          .elementsFromPoint(left + width / 2, top + height / 2)
          .find(part => this.host.parentElement?.contains(part));
        const before = rowInView?.getBoundingClientRect().top ?? 0;
        const stay = () => {
          if (rowInView?.isConnected && scroller.scrollTop) scroller.scrollTop += rowInView.getBoundingClientRect().top - before;
        };
        afterNextRender(stay, { injector });
      },
      { injector },
    );
  }
}
