import { Component, inject } from '@angular/core';
import { Location } from '@angular/common';
import { IonContent } from '@ionic/angular/ion-content';
import { ModalController } from '@ionic/angular/modal-controller';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** Where links lead whose page isn't there yet. */
@Component({
  selector: 'app-not-available',
  imports: [IonContent, NotTranslatePipe],
  template: `<ion-content>
    <div class="none">
      <h2>{{ 'not-available-yet' | notTranslate }}</h2>
      <p>{{ 'this-page-is-being-built' | notTranslate }}</p>
      <button class="btn line" type="button" (click)="back()">{{ 'back' | notTranslate }}</button>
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
