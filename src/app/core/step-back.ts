import { DestroyRef, ElementRef, inject } from '@angular/core';
import { AppLife, BACK_PRIORITY } from '@app/device/app-life';
import { isOnTop } from './overlay-order';

const steps = new Set<() => boolean>();
/** Whether Back has a step to undo in the page or modal on top. */
export const canStepBack = (): boolean => [...steps].some(hasStep => hasStep());

/**
 * Makes Back (the phone's button or the browser's) do something within a page before it leaves the page, such as going to
 * the previous step of a form or closing a list. Call it in a constructor.
 */
export function onStepBack(hasStep: () => boolean, back: () => void): void {
  const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
  const release = inject(AppLife).onBack(BACK_PRIORITY.step, next => (hasStep() ? back() : next()), nativeElement);
  const hasStepInFront = () => isOnTop(nativeElement) && hasStep();
  steps.add(hasStepInFront);
  inject(DestroyRef).onDestroy(() => {
    release();
    steps.delete(hasStepInFront);
  });
}
