import { Component, ElementRef, inject, input } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { ignoreSecondTap } from '@app/core/focus-and-taps';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/**
 * The frame of a confirmation dialog: the question as title, its consequences as text, and buttons labelled with verbs,
 * the cancel button first. The buttons must be direct children. If a tap outside doesn't close the dialog, the phone's
 * back button triggers the button marked `data-way-out`.
 */
@Component({
  selector: 'app-dialog',
  imports: [IonIcon, NotTranslatePipe],
  host: { class: 'dialog', '[attr.title]': 'null' },
  template: `
    @if (title()) {
      <h2>{{ title() }}</h2>
    }
    <div class="dialog-text"><ng-content /></div>
    <div class="two"><ng-content select="button" /></div>
    @if (close()) {
      <button class="ib" type="button" data-way-out [attr.aria-label]="'Close' | notTranslate" (click)="close()?.()">
        <ion-icon name="close-outline" aria-hidden="true" />
      </button>
    }
  `,
})
export class DialogComponent {
  readonly title = input<string | null>();
  /** Called by the close button; without it there is none. */
  readonly close = input<() => unknown>();

  constructor() {
    ignoreSecondTap(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement, '.btn');
  }
}
