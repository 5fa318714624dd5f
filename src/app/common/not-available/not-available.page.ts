import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { WayOut } from '@app/core/way-out';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** Where links lead whose page isn't there yet. */
@Component({
  selector: 'app-not-available',
  imports: [IonContent, NotTranslatePipe],
  template: `<ion-content>
    <div class="none">
      <h2>{{ 'not-available-yet' | notTranslate }}</h2>
      <p>{{ 'this-page-is-being-built' | notTranslate }}</p>
      <button class="btn line" type="button" (click)="way.out()">{{ 'back' | notTranslate }}</button>
    </div>
  </ion-content>`,
})
export class NotAvailablePage {
  readonly way = new WayOut();
}
