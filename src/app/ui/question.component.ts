import { Component } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import type { Question } from '@app/core/overlays';
import { CommitmentComponent } from './commitment.component';
import { DialogComponent } from './dialog.component';

/** The dialog of `Overlays.ask`. It closes with true if the user confirms. */
@Component({
  selector: 'app-question',
  imports: [CommitmentComponent, DialogComponent],
  template: `<app-dialog [title]="question.title">
    <app-commitment [commitment]="question" />
    {{ question.text }}
    @if (question.no) {
      <button class="btn line" type="button" data-way-out (click)="dialog.close(false)">{{ question.no }}</button>
    }
    <button class="btn" type="button" [class.bad]="question.isDestructive" (click)="question.onYes?.(); dialog.close(true)">
      {{ question.yes }}
    </button>
  </app-dialog>`,
})
export class QuestionComponent {
  readonly dialog = new Dialog<Question>();
  readonly question = this.dialog.data;
}
