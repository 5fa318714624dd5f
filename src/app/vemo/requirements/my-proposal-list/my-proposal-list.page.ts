import { Component, inject, ViewChild } from '@angular/core';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { MyProposalCardComponent } from '../my-proposal-card/my-proposal-card.component';

/** The business's own proposals and enquiries. */
@Component({
  selector: 'app-my-proposal-list',
  standalone: false,
  template: `<app-head [title]="'my-answers' | notTranslate" [home]="account" />
    <ion-content>
      <app-refresh (pulled)="card.myProposalList.restart()" />
      <app-my-proposal-card #card>
        <a class="btn" [routerLink]="'/' + board">{{ 'see-requirements' | notTranslate }}</a>
      </app-my-proposal-card>
    </ion-content>`,
})
export class MyProposalListPage {
  private readonly util = inject(UtilService);
  @ViewChild(MyProposalCardComponent) private readonly card?: MyProposalCardComponent;
  readonly account = routingURL.MenuPage;
  readonly board = routingURL.RequirementsListPage;

  ionViewWillEnter(): void {
    this.whiteStatusBar();
    this.card?.renew();
  }
  ionViewWillLeave(): void {
    this.whiteStatusBar();
  }
  private whiteStatusBar(): void {
    this.util.getStatusBar('#fff');
    this.util.getStatusBartextDark();
  }
}
