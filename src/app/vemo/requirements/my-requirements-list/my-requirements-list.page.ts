import { Component, inject } from '@angular/core';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { MyRequirementsCardComponent } from '../my-requirements-card/my-requirements-card.component';
import { BaseModule } from '@app/ui/base.module';
import { RefreshComponent } from '@app/ui/refresh.component';

/** The requirements that the business has posted. */
@Component({
  selector: 'app-my-requirements-list',
  imports: [BaseModule, MyRequirementsCardComponent, RefreshComponent],
  template: `<app-head [title]="'my-requirements' | notTranslate" [fallbackPage]="menuPage" />
    <ion-content>
      <app-refresh (pulled)="card.requirementList.restart()" />
      <app-my-requirements-card #card />
    </ion-content>
    <app-act>
      <button class="btn" type="button" (click)="card.actions.createRequirementValidate()">{{ 'post-demand' | notTranslate }}</button>
    </app-act>`,
})
export class MyRequirementsListPage {
  private readonly util = inject(UtilService);
  readonly menuPage = routingURL.MenuPage;

  ionViewWillLeave(): void {
    this.util.getBucketDetails();
  }
}
