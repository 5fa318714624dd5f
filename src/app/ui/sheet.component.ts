import { Component, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** The frame of what opens with the look "sheet": title, an icon button (`head`) if it needs one, cross, content, and buttons at its foot. */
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
  /** The cross was tapped: the page closes itself. */
  readonly closed = output<void>();
}
