import { ChangeDetectionStrategy, Component, ElementRef, inject } from '@angular/core';

/**
 * The action bar at the foot of a page, after its `ion-content`: one button, or two (the alternative first), and above
 * them, if it helps, a paragraph with what, by when and how much.
 */
@Component({
  selector: 'app-act',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'act' },
  template: `<ng-content />
    <div class="two"><ng-content select="button, a" /></div>`,
})
export class ActComponent {
  constructor() {
    // On a slow phone the second half of a double tap is there before the next step shows, and would finish that, too.
    const bar = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const ignoreSecond = (event: MouseEvent) => {
      if (event.detail < 2 || !(event.target as Element).closest('button')) return;
      event.stopPropagation();
      event.preventDefault();
    };
    bar.addEventListener('click', ignoreSecond, { capture: true });
  }
}
