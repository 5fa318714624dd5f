import { ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent } from 'rxjs';
import { AppLife } from '@app/device/app-life';

const isHidden = (part?: Element): boolean => !!part?.closest('.ion-page-hidden');

/** When the user comes back from another page. */
export function whenBack(look: () => void): void {
  const part = inject<ElementRef<HTMLElement>>(ElementRef, { optional: true })?.nativeElement;
  let isLeft = false;
  // These events don't bubble. A tab hears of it with its frame, too, even if another tab shows there.
  const hear = (event: string) =>
    fromEvent(document, event, { capture: true }).pipe(
      filter(({ target }) => !!part && (target as Node).contains(part)),
      takeUntilDestroyed(),
    );
  hear('ionViewWillLeave').subscribe(() => (isLeft = true));
  hear('ionViewWillEnter').subscribe(() => {
    if (!isLeft || isHidden(part)) return;
    isLeft = false;
    look();
  });
}

/**
 * When the user comes back from another page, or to an app that lay in the background: they or a colleague may have changed
 * meanwhile what the page says. A `PagedList` and a `Loaded` look again by themselves.
 */
export function whenShownAgain(look: () => void): void {
  whenBack(look);
  const part = inject<ElementRef<HTMLElement>>(ElementRef, { optional: true })?.nativeElement;
  inject(AppLife)
    .resumed.pipe(takeUntilDestroyed())
    .subscribe(() => !isHidden(part) && look());
}
