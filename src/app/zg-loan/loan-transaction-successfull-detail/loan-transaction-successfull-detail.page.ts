import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';

/** This URL has no page of its own yet and redirects to the loans. */
@Component({
  selector: 'app-loan-transaction-successfull-detail',
  imports: [BaseModule],
  template: `<app-head [title]="'trade-credit' | notTranslate" /><ion-content><app-skeleton class="sec" [count]="4" /></ion-content>`,
})
export class LoanTransactionSuccessfullDetailPage {
  private readonly nav = inject(NavController);

  ionViewDidEnter(): void {
    void this.nav.navigateRoot(`/${routingURL.ZgLoanDashboardPage}`, { replaceUrl: true });
  }
}
