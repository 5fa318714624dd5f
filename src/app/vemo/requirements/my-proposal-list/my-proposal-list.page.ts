import { Component } from '@angular/core';
import { routingURL } from '@app/services/routing-navigation.modal';
import { MyProposalCardComponent } from '../my-proposal-card/my-proposal-card.component';
import { AnswersModule } from '../answers/answers.module';
import { RouterLink } from '@angular/router';

/** The business's own proposals and enquiries. */
@Component({
  selector: 'app-my-proposal-list',
  imports: [AnswersModule, MyProposalCardComponent, RouterLink],
  template: `<app-head [title]="'my-proposals' | notTranslate" [fallbackPage]="menuPage" />
    <ion-content>
      <app-refresh (pulled)="card.myProposalList.restart()" />
      <div class="list">
        <a [routerLink]="'/' + productEnquiriesPage">
          <b class="grow">{{ 'enquiries-about-products' | notTranslate }}</b>
          <ion-icon name="chevron-forward-outline" class="s go-i" aria-hidden="true" />
        </a>
      </div>
      <app-my-proposal-card #card>
        <a class="btn" [routerLink]="'/' + requirementsPage">{{ 'see-requirements' | notTranslate }}</a>
      </app-my-proposal-card>
    </ion-content>`,
  styles: `
    .list {
      padding: 0 16px;
      border-bottom: var(--zg-hair);
    }
  `,
})
export class MyProposalListPage {
  readonly menuPage = routingURL.MenuPage;
  readonly productEnquiriesPage = routingURL.MyEnquiryProductsListPage;
  readonly requirementsPage = routingURL.RequirementsListPage;
}
