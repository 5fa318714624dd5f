import { Component, inject, viewChild } from '@angular/core';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { MyRequirementsCardComponent } from '../my-requirements-card/my-requirements-card.component';
import { BaseModule } from '@app/ui/base.module';
import { RefreshComponent } from '@app/ui/refresh.component';

/** The requirements that the business has posted. */
@Component({
  selector: 'app-my-requirements-list',
  imports: [BaseModule, MyRequirementsCardComponent, RefreshComponent],
  template: `<app-head [title]="'my-requirements' | notTranslate" [home]="account" />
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
  private readonly shown = viewChild(MyRequirementsCardComponent);
  readonly account = routingURL.MenuPage;

  ionViewWillEnter(): void {
    // Answers may have come in, or one was closed on its own page.
    const shown = this.shown();
    if (shown?.requirementList.state() === 'ready') shown.requirementList.renew();
  }
  ionViewWillLeave(): void {
    this.util.getBucketDetails();
  }
}
