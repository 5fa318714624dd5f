import { DestroyRef, ElementRef, inject } from '@angular/core';
import { AppLife, BACK } from '@app/device/app-life';
import { isOnTop } from './overlay-order';

const steps = new Set<() => boolean>();
/** Whether Back has something to do within what the user has in front. */
export const canStepBack = (): boolean => [...steps].some(hasStep => hasStep());

/**
 * The phone's back button, like the browser's, leads one step back in a form, closes a list within it, or whatever else comes
 * before leaving it: for a constructor.
 */
export function stepBack(hasStep: () => boolean, back: () => void): void {
  const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
  const release = inject(AppLife).onBack(BACK.step, next => (hasStep() ? back() : next()), nativeElement);
  const hasStepInFront = () => isOnTop(nativeElement) && hasStep();
  steps.add(hasStepInFront);
  inject(DestroyRef).onDestroy(() => {
    release();
    steps.delete(hasStepInFront);
  });
}
