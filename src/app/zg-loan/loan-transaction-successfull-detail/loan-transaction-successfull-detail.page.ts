import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';

/** An address without a page of its own yet. Whoever comes here is led on to the loans. */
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
