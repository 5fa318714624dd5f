import { Component, inject } from '@angular/core';
import { MatDialogRef } from '@angular/material/dialog';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { DialogComponent } from '@app/ui/dialog.component';

/** Asks before a proposal is accepted, and says what becomes of the others. Closes with whether they are rejected. */
@Component({
  selector: 'app-accept-answer',
  imports: [DialogComponent, NotTranslatePipe],
  template: `<app-dialog [title]="'Are you sure, do you want to accept this proposal? ' | notTranslate">
    <p aria-live="polite">{{ (rejectAll ? 'others-are-rejected' : 'others-stay-open') | notTranslate }}</p>
    <label class="check">
      <input type="checkbox" name="rejectAll" [checked]="rejectAll" (change)="rejectAll = !rejectAll" />
      <span>{{ 'Reject all other proposals ' | notTranslate }}</span>
    </label>
    <button class="btn line" type="button" (click)="dialog.close()">{{ 'cancel' | notTranslate }}</button>
    <button class="btn" type="button" (click)="dialog.close(rejectAll)">{{ 'confirm' | notTranslate }}</button>
  </app-dialog>`,
})
export class AcceptAnswerComponent {
  readonly dialog = inject<MatDialogRef<AcceptAnswerComponent, boolean>>(MatDialogRef);
  rejectAll = false;
}
