import { booleanAttribute, Component, input, output } from '@angular/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { LaneComponent, type LaneEnd } from './lane.component';

/** The route of goods as a form field. A tap on either end emits `pick`; the page opens the picker and keeps the values. */
@Component({
  selector: 'app-lane-field',
  imports: [LaneComponent, NotTranslatePipe],
  host: { class: 'field' },
  styles: '.box { display: block; }',
  template: `
    <div class="box" [class.bad]="isIncomplete()">
      <app-lane look="up" [from]="from()" [to]="to()" [mode]="mode()" (pick)="pick.emit($event)" />
    </div>
    @if (isIncomplete()) {
      <p class="hint bad" role="alert">{{ 'choose-both-ports' | notTranslate }}</p>
    } @else if (optional()) {
      <p class="hint">{{ 'Optional' | notTranslate }}</p>
    }
  `,
})
export class LaneFieldComponent {
  readonly from = input<LaneEnd | null>();
  readonly to = input<LaneEnd | null>();
  readonly mode = input<string | null>();
  readonly optional = input(false, { transform: booleanAttribute });
  /** The form was checked, and an end of the route is missing. */
  readonly isIncomplete = input(false, { transform: booleanAttribute });
  readonly pick = output<'from' | 'to'>();
}
