import { Component, input } from '@angular/core';
import type { Guide } from '@app/records/hosted';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { TextComponent } from './text.component';

/** A guide from the platform: an introduction, its steps as stops on a line, and a final note. */
@Component({
  selector: 'app-guide',
  imports: [NotTranslatePipe, TextComponent],
  styles: `
    :host {
      display: block;
    }
    h1 + app-text {
      margin-top: 4px;
      color: var(--zg-ink-2);
    }
    ol {
      margin-top: 24px;
    }
    li app-text {
      font: var(--zg-t-s);
      color: var(--zg-ink-2);
    }
    .note {
      margin-top: 20px;
      padding: 12px 16px;
      border-left: 3px solid var(--zg-good-mark);
      background: var(--zg-wash);
    }
  `,
  template: `
    <h1>{{ guide().title | notTranslate }}</h1>
    <app-text [hosted]="guide().text | notTranslate" />
    @if (guide().steps?.length) {
      <ol class="line">
        @for (step of guide().steps; track $index) {
          <li>
            <b>{{ step.title | notTranslate }}</b>
            <app-text [hosted]="step.text | notTranslate" />
          </li>
        }
      </ol>
    }
    @if (guide().note) {
      <app-text class="note" [hosted]="guide().note | notTranslate" />
    }
  `,
})
export class GuideComponent {
  readonly guide = input.required<Guide>();
}
