import { Component, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/**
 * The frame of a modal with the look "sheet": title, an optional icon button (`head`), close button, content, and
 * buttons at the bottom.
 */
@Component({
  selector: 'app-sheet',
  imports: [IonIcon, NotTranslatePipe],
  host: { class: 'sheet', '[attr.title]': 'null' },
  template: `
    <div class="grab"></div>
    <header class="head bare">
      <h1>{{ title() }}</h1>
      <ng-content select="[head]" />
      <button class="ib" type="button" [attr.aria-label]="'Close' | notTranslate" (click)="closed.emit()">
        <ion-icon name="close-outline" aria-hidden="true" />
      </button>
    </header>
    <div class="scroller"><ng-content /></div>
    <ng-content select="app-act" />
  `,
})
export class SheetComponent {
  readonly title = input<string | null>();
  /** The user tapped the close button; the page closes itself. */
  readonly closed = output<void>();
}
