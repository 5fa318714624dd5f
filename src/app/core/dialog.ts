import { inject } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';

/** What a dialog knows of itself: what its opener has handed over, and how to answer. For a field of its component. */
export class Dialog<Data = unknown> {
  private readonly modal = inject(IonModalToken) as HTMLIonModalElement & { dialogData: Data };
  readonly data = this.modal.dialogData;

  /** A tap outside does nothing, and the phone's back button takes the way out that the dialog shows. */
  set disableClose(isLocked: boolean) {
    this.modal.backdropDismiss = !isLocked;
  }
  close(result?: unknown): void {
    // At once, so that a message that comes with it has its usual place.
    this.modal.inert = true;
    void this.modal.dismiss(result);
  }
}
