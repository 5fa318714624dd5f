import { Component, input } from '@angular/core';
import { BaseModule } from '@app/ui/base.module';
import type { Covers } from './covers';

/** The covers being edited, each with a button to remove it. */
@Component({
  selector: 'app-covers',
  imports: [BaseModule],
  styleUrl: './covers.component.scss',
  template: `
    @let media = covers().media();
    @if (media.length) {
      <ol class="sec covers">
        @for (cover of media; track cover) {
          <li>
            <img [src]="cover.mediaURL" [alt]="('cover-picture' | notTranslate) + ' ' + ($index + 1)" />
            <button
              class="ib"
              type="button"
              [attr.aria-label]="('remove' | notTranslate) + ' ' + ($index + 1)"
              (click)="covers().deletemedia($index)"
            >
              <ion-icon name="close-outline" aria-hidden="true" />
            </button>
          </li>
        }
      </ol>
    } @else {
      <app-empty icon="images-outline" [title]="empty()" [text]="'cover-pictures-hint' | notTranslate" />
    }
  `,
})
export class CoversComponent {
  readonly covers = input.required<Covers>();
  readonly empty = input.required<string>();
}
