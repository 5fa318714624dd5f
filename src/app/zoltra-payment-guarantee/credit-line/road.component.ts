import { booleanAttribute, Component, input, output } from '@angular/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import type { RoadStop } from './road';

/** The road to the credit line. Whoever may sign finds a button at each paper that is still to be signed. */
@Component({
  selector: 'app-credit-road',
  imports: [NotTranslatePipe],
  styles: `
    li {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 8px 12px;
    }
    /* A button without room beside the words stands below them. */
    span {
      flex: 1 1 60%;
      min-width: 0;
    }
  `,
  template: `<ol class="line">
    @for (stop of stops(); track stop.title) {
      <li [class.done]="stop.look === 'done'" [class.now]="stop.look === 'now'" [attr.aria-current]="stop.look === 'now' ? 'step' : null">
        <span>
          <b>{{ stop.title }}</b>
          @if (stop.text) {
            <small>{{ stop.text }}</small>
          }
        </span>
        @if (canSign() && stop.paper && stop.look === 'now' && stop.paper !== next()) {
          <button class="btn soft slim auto" type="button" [attr.aria-label]="stop.title" (click)="sign.emit(stop.paper)">
            {{ 'sign' | notTranslate }}
          </button>
        }
      </li>
    }
  </ol>`,
})
export class CreditRoadComponent {
  readonly stops = input.required<readonly RoadStop[]>();
  /** Only who stands for the business signs. */
  readonly canSign = input(false, { transform: booleanAttribute });
  /** What the page itself has a button for. */
  readonly next = input<'agreement' | 'mandate'>();
  readonly sign = output<'agreement' | 'mandate'>();
}
