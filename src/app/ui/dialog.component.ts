import { Component, ElementRef, inject, input } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { ignoreSecondTap } from '@app/core/front';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/**
 * The frame of a small question: what is asked, what follows from it, and buttons whose words are verbs, the way out
 * first. The buttons stand directly in it. The phone's back button takes the one marked `data-way-out` where a tap outside
 * closes nothing.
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
    @if (closed()) {
      <button class="ib" type="button" data-way-out [attr.aria-label]="'Close' | notTranslate" (click)="closed()?.()">
        <ion-icon name="close-outline" aria-hidden="true" />
      </button>
    }
  `,
})
export class DialogComponent {
  readonly title = input<string | null>();
  /** What the cross does; without it there is none. */
  readonly closed = input<() => unknown>();

  constructor() {
    ignoreSecondTap(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement, '.btn');
  }
}
