import { Component, inject, signal } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { Dialog } from '@app/core/dialog';
import { Patience } from '@app/core/patience';
import { Sending } from '@app/core/sending';
import { isDropped, serverMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { ShipmentDocument } from '@app/records/orders';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { WebService } from '@app/services/web.service';
import { BusyComponent } from '@app/ui/busy.component';
import { DialogComponent } from '@app/ui/dialog.component';
import { OutcomeComponent } from '@app/ui/outcome.component';

/** Asks whoever has to agree to a draft for their yes. Closes with true once that is recorded. */
@Component({
  selector: 'app-download-confirmation',
  imports: [BusyComponent, DialogComponent, IonIcon, NotTranslatePipe, OutcomeComponent],
  styles: `
    ion-icon {
      color: var(--zg-wait);
    }
    h2 {
      margin: 8px 0 6px;
      color: var(--zg-ink);
    }
  `,
  template: `<app-dialog>
    <ion-icon name="alert-circle-outline" aria-hidden="true" />
    <h2>{{ say('accept-the-document', { name: say(data.documentType) }) }}</h2>
    <p>{{ 'accept-the-document-text' | notTranslate }}</p>
    <label class="check">
      <input type="checkbox" [disabled]="saving.isBusy()" (change)="checkboxClick($event)" />
      <span>{{ 'i-accept-this-document' | notTranslate }}</span>
    </label>
    <app-outcome [of]="saving" />
    <button class="btn line" type="button" [disabled]="saving.isBusy()" (click)="close()">{{ 'not-now' | notTranslate }}</button>
    <button class="btn" type="button" [appBusy]="saving.isBusy()" [disabled]="acceptBtnDisable()" (click)="submit()">
      {{ 'accept-document' | notTranslate }}
    </button>
  </app-dialog>`,
})
export class DownloadConfirmationComponent {
  private readonly web = inject(WebService);
  private readonly dialog = new Dialog<ShipmentDocument>();
  readonly saving = new Sending({
    say: failure => (isDropped(failure) ? serverMessage(failure) : translate('Error updating document status')),
    waiting: new Patience(),
  });

  readonly data = this.dialog.data;
  readonly say = translate;
  readonly acceptBtnDisable = signal(true);

  checkboxClick({ target }: Event): void {
    this.acceptBtnDisable.set(!(target as HTMLInputElement).checked);
  }
  /** After a failure nobody here knows whether it was recorded, so that the page below has to look. */
  close(): void {
    this.dialog.close(this.saving.failure() ? false : undefined);
  }
  async submit(): Promise<void> {
    if (this.acceptBtnDisable()) return;
    // Whoever leaves now would find it accepted all the same.
    this.dialog.disableClose = true;
    await this.saving.send(async () => {
      await this.saving.waiting.answer(this.web.documentStatusUpdate(this.data.id, 'Accepted'));
      this.dialog.close(true);
    });
    this.dialog.disableClose = false;
  }
}
