import { Component, inject } from '@angular/core';
import { Location } from '@angular/common';
import { IonContent } from '@ionic/angular/ion-content';
import { ModalController } from '@ionic/angular/modal-controller';

/** Where links lead whose page isn't there yet. */
@Component({
  selector: 'app-not-available',
  imports: [IonContent],
  template: `<ion-content>
    <div class="none">
      <h2>Not available yet</h2>
      <p>This part of the app is still being built.</p>
      <button class="btn line" type="button" (click)="back()">Go back</button>
    </div>
  </ion-content>`,
})
export class NotAvailablePage {
  private readonly modals = inject(ModalController);
  private readonly location = inject(Location);

  async back(): Promise<void> {
    if (await this.modals.getTop()) await this.modals.dismiss();
    else this.location.back();
  }
}
