import {
  ChangeDetectionStrategy,
  Component,
  effect,
  ElementRef,
  EventEmitter,
  inject,
  input,
  NgZone,
  type OnDestroy,
  type OnInit,
  Output,
} from '@angular/core';
import { ignoreDoubleTap } from '@app/core/front';
import { isOnTop } from '@app/core/overlay-order';
import { AppLife } from '@app/device/app-life';

/** Before whatever else would close the form in which the steps stand. */
const BACK_PRIORITY = 102;

/** The steps of a form as stops on a lane. */
@Component({
  selector: 'app-steps',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ol class="steps">
    @for (step of steps(); track $index) {
      <li [class.done]="$index < now()" [class.now]="$index === now()" [attr.aria-current]="$index === now() ? 'step' : null">
        {{ step }}
      </li>
    }
  </ol>`,
})
export class StepsComponent implements OnInit, OnDestroy {
  readonly steps = input.required<readonly string[]>();
  /** The place of the present step, from 0. */
  readonly now = input.required<number>();
  /** The phone's back button was pressed on a later step. Without a listener it leaves the page, as on the first one. */
  @Output() readonly back = new EventEmitter<void>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);
  private readonly life = inject(AppLife);
  private release?: () => void;

  constructor() {
    // The button for the next step stays where it was: a double tap must not try to finish that step, too.
    effect(() => {
      this.now();
      ignoreDoubleTap();
    });
  }

  ngOnInit(): void {
    if (!this.back.observed) return;
    this.release = this.life.onBack(BACK_PRIORITY, next =>
      this.now() && isOnTop(this.host) ? this.zone.run(() => this.back.emit()) : next(),
    );
  }
  ngOnDestroy(): void {
    this.release?.();
  }
}
