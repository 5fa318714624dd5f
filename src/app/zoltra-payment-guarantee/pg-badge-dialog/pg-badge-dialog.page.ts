import { Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { nextTierKey } from '@app/core/usage-limit';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';
import { TextComponent } from '@app/ui/text.component';

/** Explains the "payment guarantee" badge of a business, and how the user's own business gets it. */
@Component({
  selector: 'app-pg-badge-dialog',
  imports: [BaseModule, SheetComponent, TextComponent],
  template: `<app-sheet [title]="'payment-guarantee' | notTranslate" (closed)="dismiss()">
    @if (pgDynamicContent.value(); as it) {
      <app-text [text]="it.popup | notTranslate" />
    } @else {
      <app-awaited [record]="pgDynamicContent"><app-skeleton kind="text" [count]="3" /></app-awaited>
    }
    @if (tier || !isOwn()) {
      <app-act>
        @if (tier) {
          <button class="btn line" type="button" (click)="upgradeBenefitsSlide()">{{ 'raise-your-tier' | notTranslate }}</button>
        }
        @if (!isOwn()) {
          <button class="btn" type="button" (click)="navigateToPGLanding()">{{ 'get-a-credit-line' | notTranslate }}</button>
        }
      </app-act>
    }
  </app-sheet>`,
})
export class PgBadgeDialogPage {
  private readonly voriz = inject(VorizApiService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  /** The user's own business has the badge, so it has a credit line. */
  readonly isOwn = input(false);
  readonly tier = nextTierKey();
  readonly pgDynamicContent = new LoadedRecord(() =>
    this.voriz.vorizServicePopup({ type: 'payment_guarantee_popup' }).pipe(map(({ value }) => value)),
  );

  async upgradeBenefitsSlide(): Promise<void> {
    await this.overlays.close();
    void this.nav.navigateForward([`/${routingURL.UpgradeBenefitsPage}`, this.tier]);
  }
  async navigateToPGLanding(): Promise<void> {
    await this.overlays.close();
    void this.nav.navigateForward(`/${routingURL.PaymentGuaranteeLandingPage}`);
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
