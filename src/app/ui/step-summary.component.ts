import { Component, input, output } from '@angular/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/**
 * A line that sums up what was entered before or what a form is about, with a link that changes or opens it. It can
 * begin with a picture (`app-tile`); the content is the second line.
 */
@Component({
  selector: 'app-step-summary',
  imports: [NotTranslatePipe],
  host: { '[attr.title]': 'null' },
  styles: `
    button {
      display: flex;
      align-items: center;
      gap: 12px;
      width: 100%;
      padding: 12px 16px;
      border-bottom: var(--zg-hair);
      background: var(--zg-wash);
      text-align: start;
    }
    .grow {
      min-width: 0;
      overflow-wrap: anywhere;
      font: var(--zg-t-s);
      color: var(--zg-ink-2);
    }
    b {
      display: block;
      font-weight: 600;
      color: var(--zg-ink);
    }
    .link {
      /* This text is long in some languages, and the title needs the space. */
      flex: none;
      max-width: 30%;
      text-align: end;
      font: 600 14px/20px var(--zg-font);
      color: var(--zg-accent);
    }
  `,
  template: `<button type="button" (click)="edit.emit()">
    <ng-content select="app-tile" />
    <span class="grow"
      ><b>{{ title() }}</b
      ><ng-content
    /></span>
    <span class="link">{{ action() | notTranslate }}</span>
  </button>`,
})
export class StepSummaryComponent {
  readonly title = input.required<string | null | undefined>();
  readonly action = input('edit');
  readonly edit = output<void>();
}
