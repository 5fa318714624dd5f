import { Component, inject, Input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { sentences } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import { routingURL } from '@app/services/routing-navigation.modal';
import type { Fact } from '@app/ui/facts.component';
import { SuccessComponent } from '@app/ui/success.component';
import { OpenFactsComponent } from '../open-facts.component';

/** This side has closed the order, the other one hasn't yet. */
@Component({
  selector: 'app-oms-order-close-initiated',
  imports: [OpenFactsComponent, PipeModule, SuccessComponent],
  template: `
    <app-success
      [title]="'closure-initiated' | notTranslate"
      [text]="text"
      [next]="'my-orders' | notTranslate"
      isRed
      bar="#E96E79"
      (go)="orderList()"
    >
      <app-open-facts [facts]="open" />
    </app-success>
  `,
})
export class OmsOrderCloseInitiatedPage {
  /** What wasn't paid or confirmed when it was closed. */
  @Input() open: Fact[] = [];

  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);

  get text(): string {
    const next = 'the-order-will-be-closed-when-the-other-party-closes-the-order-as-well';
    return this.open.some(({ value }) => value) ? sentences(next) : sentences('you-have-successfully-closed-the-order-from-your-end', next);
  }
  async orderList(): Promise<void> {
    await this.overlays.close();
    await this.nav.navigateForward('/' + routingURL.OmsMyOrderListPage);
  }
}
