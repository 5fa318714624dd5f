import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { sentences } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import { routingURL } from '@app/services/routing-navigation.modal';
import { SuccessComponent } from '@app/ui/success.component';

/** The success page after closing an order that the other side hasn't closed yet. */
@Component({
  selector: 'app-oms-order-close-initiated',
  imports: [PipeModule, SuccessComponent],
  template: `
    <app-success
      [title]="'closure-initiated' | notTranslate"
      [text]="text"
      [buttonText]="'my-orders' | notTranslate"
      isRed
      (go)="orderList()"
    />
  `,
})
export class OmsOrderCloseInitiatedPage {
  readonly text = sentences(
    'you-have-successfully-closed-the-order-from-your-end',
    'the-order-will-be-closed-when-the-other-party-closes-the-order-as-well',
  );
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);

  async orderList(): Promise<void> {
    await this.overlays.close();
    await this.nav.navigateForward('/' + routingURL.OmsMyOrderListPage);
  }
}
