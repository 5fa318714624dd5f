import { Component, ElementRef, inject } from '@angular/core';
import { ignoreSecondTap } from '@app/core/front';

/**
 * The action bar at the foot of a page, after its `ion-content`: one button, or two (the alternative first), and above
 * them, if it helps, a paragraph with what, by when and how much.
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
