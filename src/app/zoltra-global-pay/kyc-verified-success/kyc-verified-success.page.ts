import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { WayOut } from '@app/core/way-out';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';

/** What the wallet can do once the identity is checked. */
@Component({
  selector: 'app-kyc-verified-success',
  imports: [BaseModule],
  template: `
    <app-head leave="cross" [back]="() => dismiss()" />
    <ion-content>
      <section class="sec">
        <h1>{{ 'after-the-check' | notTranslate }}</h1>
        <p class="dim">{{ 'after-the-check-text' | notTranslate }}</p>
      </section>
      <section class="sec">
        <div class="side slides" [style.--per-view]="1.7">
          @for (benefit of benefits; track benefit) {
            <article>
              <b>{{ benefit | notTranslate }}</b>
              <p class="small dim">{{ benefit + '-text' | notTranslate }}</p>
            </article>
          }
        </div>
      </section>
    </ion-content>
    <app-act>
      <button class="btn" type="button" (click)="virtualAccount()">{{ 'back-to-wallet' | notTranslate }}</button>
    </app-act>
  `,
})
export class KycVerifiedSuccessPage {
  private readonly nav = inject(NavController);
  private readonly way = new WayOut({ home: 'VirtualAccountDetailPage' });
  readonly benefits = ['wallet-receives', 'wallet-pays', 'wallet-withdraws'];

  async virtualAccount(): Promise<void> {
    if (this.way.isModal) await this.way.out();
    void this.nav.navigateBack(`/${routingURL.VirtualAccountDetailPage}`);
  }
  dismiss(): void {
    void this.way.out();
  }
}
