import { Component, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import type { Faq } from '@app/records/hosted';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { TextComponent } from './text.component';

/** Frequently asked questions. A tap on one shows or hides its answer. */
@Component({
  selector: 'app-questions',
  imports: [IonIcon, NotTranslatePipe, TextComponent],
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 8px;
    }
    /* Inside .asked each question is a card with padding; elsewhere it is aligned with the other content. */
    :host-context(.asked) {
      --inset: 16px;
    }
    details {
      border-radius: var(--zg-r-m);
      background: var(--zg-page);
    }
    summary {
      display: flex;
      align-items: center;
      gap: 12px;
      min-height: 56px;
      padding: 10px var(--inset, 0);
      font-weight: 600;
      cursor: pointer;
      list-style: none;
      &::-webkit-details-marker {
        display: none;
      }
    }
    summary .grow {
      min-width: 0;
      overflow-wrap: anywhere;
    }
    ion-icon {
      flex: none;
      padding: 5px;
      border: 1px solid var(--zg-line-field);
      border-radius: 50%;
    }
    [open] ion-icon {
      transform: rotate(180deg);
    }
    app-text {
      padding: 0 var(--inset, 0) 16px;
      color: var(--zg-ink-2);
    }
  `,
  template: `@for (entry of questions(); track $index) {
    <details>
      <summary (click)="tapped.emit(entry)">
        <span class="grow">{{ entry.question | notTranslate }}</span>
        <ion-icon name="chevron-down-outline" class="s" aria-hidden="true" />
      </summary>
      <app-text [hosted]="(entry.answer | notTranslate) ?? ''" />
    </details>
  }`,
})
export class QuestionsComponent {
  readonly questions = input.required<readonly Faq[]>();
  readonly tapped = output<Faq>();
}
