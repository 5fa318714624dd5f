import { Component, ElementRef, inject } from '@angular/core';
import { ignoreSecondTap } from '@app/core/focus-and-taps';

/** The action bar at the bottom of a page or sheet: one button, or two, the alternative first. Other content shows above them. */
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
