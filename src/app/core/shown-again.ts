import { ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent } from 'rxjs';
import { AppLife } from '@app/device/app-life';

const isHidden = (part?: Element): boolean => !!part?.closest('.ion-page-hidden');

/** Calls `callback` when the user comes back from another page. */
export function whenBack(callback: () => void): void {
  const part = inject<ElementRef<HTMLElement>>(ElementRef, { optional: true })?.nativeElement;
  let isLeft = false;
  // Ionic's view events don't bubble. A tab also gets those of the frame around it, even while another tab shows.
  const onViewEvent = (event: string) =>
    fromEvent(document, event, { capture: true }).pipe(
      filter(({ target }) => !!part && (target as Node).contains(part)),
      takeUntilDestroyed(),
    );
  onViewEvent('ionViewWillLeave').subscribe(() => (isLeft = true));
  onViewEvent('ionViewWillEnter').subscribe(() => {
    if (!isLeft || isHidden(part)) return;
    isLeft = false;
    callback();
  });
}

/**
 * Calls `callback` when the user comes back from another page or brings the app back to the foreground, because the page's
 * data may have changed meanwhile. A `PagedList` and a `LoadedRecord` reload by themselves, a `WholeList` doesn't.
 */
export function whenShownAgain(callback: () => void): void {
  whenBack(callback);
  const part = inject<ElementRef<HTMLElement>>(ElementRef, { optional: true })?.nativeElement;
  inject(AppLife)
    .resumed.pipe(takeUntilDestroyed())
    .subscribe(() => !isHidden(part) && callback());
}
