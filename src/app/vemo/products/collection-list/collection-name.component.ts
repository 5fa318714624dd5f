import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Patience } from '@app/core/patience';
import { failureMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { Collection } from '@app/records/market';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { RequirementsService } from '@app/services/requirements.service';
import { UtilService } from '@app/services/util.service';
import { BusyComponent } from '@app/ui/busy.component';
import { DialogComponent } from '@app/ui/dialog.component';
import { FieldComponent } from '@app/ui/field.component';

/** Gives a collection another name, and closes with it. */
@Component({
  selector: 'app-collection-name',
  imports: [BusyComponent, DialogComponent, FieldComponent, FormsModule, NotTranslatePipe],
  template: `
    <app-dialog [title]="'Collection Name' | notTranslate">
      <form id="collection" (submit)="$event.preventDefault(); update()">
        <app-field [label]="'Enter Collection Name' | notTranslate" [error]="failure">
          <input type="text" name="collectionName" autocomplete="off" enterkeyhint="done" [(ngModel)]="collectionName" />
        </app-field>
      </form>
      <button class="btn line" type="button" [disabled]="isSaving" (click)="dialog.close()">{{ 'cancel' | notTranslate }}</button>
      <button class="btn" type="submit" form="collection" [appBusy]="isSaving">{{ 'update' | notTranslate }}</button>
    </app-dialog>
  `,
})
export class CollectionNameComponent {
  readonly dialog = inject<MatDialogRef<CollectionNameComponent, string>>(MatDialogRef);
  private readonly collection = inject<Collection>(MAT_DIALOG_DATA);
  private readonly requirements = inject(RequirementsService);
  private readonly util = inject(UtilService);
  private readonly waiting = new Patience();

  collectionName = this.collection.collection_name;
  isSaving = false;
  failure = '';

  async update(): Promise<void> {
    const collection_name = this.collectionName.trim();
    if (!collection_name) return this.dialog.close();
    if (this.isSaving) return;
    this.isSaving = true;
    this.failure = '';
    try {
      await this.waiting.answer(this.requirements.updateitemsCollection({ collection_name }, this.collection._id));
      this.dialog.close(collection_name);
      void this.util.presentToast(translate('Updated Successfully'));
    } catch (failure) {
      this.failure = failureMessage(failure);
    }
    this.isSaving = false;
  }
}
