import { ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';
import { AppLife } from '@app/device/app-life';

/**
 * Looks again when the app comes back to the front with this page in it: a colleague may have paid meanwhile what it says is
 * owed, and its user would pay that once more, here or at their bank. A page calls it as it is made.
 */
export function whenWaking(look: () => void): void {
  const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  inject(AppLife)
    .resumed.pipe(
      takeUntilDestroyed(),
      filter(() => !page.closest('.ion-page-hidden')),
    )
    .subscribe(look);
}
