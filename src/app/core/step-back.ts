import { DestroyRef, ElementRef, inject, NgZone } from '@angular/core';
import { AppLife } from '@app/device/app-life';
import { isOnTop } from './overlay-order';

/** Before whatever else would close the form. */
const BACK_PRIORITY = 102;

/** The phone's back button leads one step back in a form, and out of it only when there is none: for a constructor. */
export function stepBack(hasStep: () => boolean, back: () => void): void {
  const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
  const zone = inject(NgZone);
  const release = inject(AppLife).onBack(BACK_PRIORITY, next => (hasStep() && isOnTop(nativeElement) ? zone.run(back) : next()));
  inject(DestroyRef).onDestroy(release);
}
