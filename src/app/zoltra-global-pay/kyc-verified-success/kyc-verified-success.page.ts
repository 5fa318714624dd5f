import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { PageExit } from '@app/core/page-exit';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';

/** Tells the user before the identity check what the wallet can do after it. */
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
  private readonly exit = new PageExit({ fallbackKey: 'VirtualAccountDetailPage' });
  readonly benefits = ['wallet-receives', 'wallet-pays', 'wallet-withdraws'];

  async virtualAccount(): Promise<void> {
    if (this.exit.isModal) await this.exit.leave();
    void this.nav.navigateBack(`/${routingURL.VirtualAccountDetailPage}`);
  }
  dismiss(): void {
    void this.exit.leave();
  }
}
