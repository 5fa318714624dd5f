import { Component, ElementRef, inject } from '@angular/core';
import { ignoreSecondTap } from '@app/core/focus-and-taps';

/**
 * The action bar at the bottom of a page, placed after its `ion-content`: one button, or two (the alternative first). A
 * paragraph above the buttons can sum up what is agreed, by when and for how much.
 */
@Component({
  selector: 'app-act',
  host: { class: 'act' },
  template: `<ng-content />
    <div class="two"><ng-content select="button, a" /></div>`,
})
export class ActComponent {
  constructor() {
    ignoreSecondTap(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement);
  }
}
