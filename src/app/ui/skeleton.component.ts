import { ChangeDetectorRef, Component, computed, inject, input, signal } from '@angular/core';
import { reloadAppAt } from '@app/core/load-part';
import { UNCAUGHT_ERROR } from '@app/core/announcing-error-handler';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/**
 * A placeholder for content that is loading: the "row" of a list, a "card" with a lane, or "text". It tells the user if
 * loading takes longer than 5 seconds (`.late` in `theme/overlays.scss`).
 */
@Component({
  selector: 'app-skeleton',
  imports: [NotTranslatePipe],
  host: { [`(window:${UNCAUGHT_ERROR})`]: 'break()' },
  template: `
    @for (_ of places(); track $index) {
      @switch (kind()) {
        @case ('row') {
          <div class="sk-row">
            <i class="sk sk-tile"></i><span class="grow"><i class="sk" style="width: 56%"></i><i class="sk" style="width: 38%"></i></span>
          </div>
        }
        @case ('card') {
          <div class="req">
            <div class="req-t">
              <i class="sk sk-tile"></i><span class="grow"><i class="sk" style="width: 82%"></i><i class="sk" style="width: 48%"></i></span>
            </div>
            <div class="nums"><i class="sk" style="width: 62%; height: 20px"></i></div>
            <div class="lane-track"><i class="sk sk-flag"></i><span class="lane-line"></span><i class="sk sk-flag"></i></div>
            <div class="lane-ends"><i class="sk" style="width: 64px"></i><i class="sk" style="width: 88px"></i></div>
          </div>
        }
        @case ('text') {
          <i class="sk" [style.width.%]="[94, 88, 62][$index % 3]"></i>
        }
      }
    }
    <p class="late" [class.sec]="kind() === 'card'" role="status">
      @if (isBroken()) {
        {{ 'Something went wrong' | notTranslate }}
        <button class="btn text" type="button" (click)="reload()">{{ 'Try again' | notTranslate }}</button>
      } @else {
        {{ 'The connection is slow. We are still trying.' | notTranslate }}
      }
    </p>
  `,
})
export class SkeletonComponent {
  readonly kind = input<'row' | 'card' | 'text'>('row');
  readonly count = input(3);
  readonly places = computed(() => Array.from({ length: this.count() }));
  /** An uncaught error has occurred, so the content may never appear. */
  readonly isBroken = signal(false);
  private readonly changes = inject(ChangeDetectorRef);

  /** Updates itself, because change detection may no longer reach it in a broken page. */
  break(): void {
    this.isBroken.set(true);
    this.changes.detectChanges();
  }
  reload(): void {
    void reloadAppAt(location.href);
  }
}
