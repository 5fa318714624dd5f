import { type AfterViewInit, Component, type DoCheck, ElementRef, inject, Input, NgZone, type OnDestroy } from '@angular/core';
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
    @if (list.rows.length && list.state === 'failed') {
      <button class="btn text" type="button" (click)="list.retry()">{{ 'More did not load. Try again' | notTranslate }}</button>
    } @else if (list.rows.length && list.hasMore) {
      <p class="loading-more" role="status">
        <ion-spinner name="bubbles" aria-hidden="true" /> {{ 'Loading more data...' | notTranslate }}
      </p>
    }
  `,
})
export class ListEndComponent implements AfterViewInit, DoCheck, OnDestroy {
  @Input({ required: true }) list!: PagedList<unknown>;

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);
  private watch?: IntersectionObserver;
  private seen?: readonly unknown[];

  async ngAfterViewInit(): Promise<void> {
    const root = await scrollerOf(this.host);
    this.watch = new IntersectionObserver(([end]) => end.isIntersecting && this.zone.run(() => this.list.more()), {
      root,
      rootMargin: '0px 0px 100px',
    });
    this.watch.observe(this.host);
  }

  ngDoCheck(): void {
    if (this.list.rows === this.seen) return;
    this.seen = this.list.rows;
    // The end may still be in sight, which is no news to the watch.
    this.watch?.unobserve(this.host);
    this.watch?.observe(this.host);
  }

  ngOnDestroy(): void {
    this.watch?.disconnect();
  }
}
