import { ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AppLife } from '@app/device/app-life';

/**
 * Looks again when the app comes back to the front: a colleague may have paid meanwhile what the page says is owed. A page
 * that is hidden then looks as soon as it shows. A `PagedList` does so by itself.
 */
export function whenWaking(look: () => void): void {
  const page = inject<ElementRef<HTMLElement>>(ElementRef, { optional: true })?.nativeElement;
  inject(AppLife)
    .resumed.pipe(takeUntilDestroyed())
    .subscribe(() => {
      const hidden = page?.closest('.ion-page-hidden');
      if (hidden) hidden.addEventListener('ionViewWillEnter', look, { once: true });
      else look();
    });
}
