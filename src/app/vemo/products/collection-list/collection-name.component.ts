import { Component, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { map } from 'rxjs';
import { Dialog } from '@app/core/dialog';
import { PendingRequest } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { translate } from '@app/core/words';
import type { Collection } from '@app/records/market';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { RequirementsService } from '@app/services/requirements.service';
import { UtilService } from '@app/services/util.service';
import { BusyComponent } from '@app/ui/busy.component';
import { DialogComponent } from '@app/ui/dialog.component';
import { FieldComponent } from '@app/ui/field.component';

/** Creates a collection for the business's products, or renames the one that is passed in. Closes with the collection. */
@Component({
  selector: 'app-collection-name',
  imports: [BusyComponent, DialogComponent, FieldComponent, FormsModule, NotTranslatePipe],
  template: `
    <app-dialog [title]="'Collection Name' | notTranslate">
      <form id="collection" (submit)="$event.preventDefault(); update()">
        <app-field [label]="'Enter Collection Name' | notTranslate" [error]="saving.failure()">
          <input type="text" name="collectionName" autocomplete="off" enterkeyhint="done" [(ngModel)]="collectionName" />
        </app-field>
      </form>
      <button class="btn line" type="button" [disabled]="saving.isBusy()" (click)="dialog.close()">{{ 'cancel' | notTranslate }}</button>
      <button class="btn" type="submit" form="collection" [appBusy]="saving.isBusy()">
        {{ (collection ? 'update' : 'add') | notTranslate }}
      </button>
    </app-dialog>
  `,
})
export class CollectionNameComponent {
  readonly dialog = new Dialog<Collection | null>();
  readonly collection = this.dialog.data;
  private readonly requirements = inject(RequirementsService);
  private readonly util = inject(UtilService);

  readonly collectionName = signal(this.collection?.collection_name ?? '');
  readonly saving = new Sending({ waiting: new PendingRequest(), isQuiet: true });

  async update(): Promise<void> {
    const collection_name = this.collectionName().trim();
    if (!collection_name) return this.dialog.close();
    if (this.saving.isBusy()) return;
    this.dialog.disableClose = true;
    const { collection } = this;
    const request = collection
      ? this.requirements.updateitemsCollection({ collection_name }, collection._id).pipe(map(() => collection))
      : this.requirements.createItemCollection({ collection_name });
    const saved = await this.saving.send(request);
    this.dialog.disableClose = false;
    if (!saved) return;
    this.dialog.close({ _id: saved._id, collection_name });
    if (collection) void this.util.presentToast(translate('Updated Successfully'));
  }
}
