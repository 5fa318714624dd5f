import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';

/** Shown when the user hasn't approved the request in the UPI app in time. If they approve it later, the money still arrives. */
@Component({
  selector: 'app-transaction-failed-page',
  imports: [BaseModule],
  template: `
    <app-head [title]="'add-money' | notTranslate" [back]="() => navigateToHome()" />
    <ion-content>
      <app-empty icon="time-outline" [title]="'not-approved-yet' | notTranslate" [text]="'not-approved-yet-text' | notTranslate" />
    </ion-content>
    <app-act>
      <button class="btn line" type="button" (click)="navigateToBack()">{{ 'try-again' | notTranslate }}</button>
      <button class="btn" type="button" (click)="navigateToHome()">{{ 'back-to-wallet' | notTranslate }}</button>
    </app-act>
  `,
})
export class TransactionFailedPagePage {
  private readonly nav = inject(NavController);

  navigateToHome(): void {
    void this.nav.navigateBack(`/${routingURL.VirtualAccountDetailPage}`);
  }
  navigateToBack(): void {
    void this.nav.navigateForward(`/${routingURL.YourWalletPage}`, { queryParams: { again: true } });
  }
}
