import { DestroyRef, ElementRef, inject } from '@angular/core';
import { AppLife, BACK } from '@app/device/app-life';

/**
 * The phone's back button leads one step back in a form, closes a list within it, or whatever else comes before leaving
 * it: for a constructor.
 */
export function stepBack(hasStep: () => boolean, back: () => void): void {
  const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
  const release = inject(AppLife).onBack(BACK.step, next => (hasStep() ? back() : next()), nativeElement);
  inject(DestroyRef).onDestroy(release);
}
