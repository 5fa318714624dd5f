import { Component, inject, input, type OnInit, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { PagePatience } from '@app/core/patience';
import { nextTierKey } from '@app/core/usage-limit';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';
import { TextComponent } from '@app/ui/text.component';

/** What the sign "payment guarantee" of a business means, and how one's own gets it. */
@Component({
  selector: 'app-pg-badge-dialog',
  imports: [BaseModule, SheetComponent, TextComponent],
  template: `<app-sheet [title]="'payment-guarantee' | notTranslate" (closed)="dismiss()">
    @if (pgDynamicContent()) {
      <app-text [text]="pgDynamicContent() | notTranslate" />
    } @else if (error()) {
      <app-error [error]="error()" (retry)="load()" />
    } @else {
      <app-skeleton kind="text" [count]="3" />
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
export class PgBadgeDialogPage implements OnInit {
  private readonly voriz = inject(VorizApiService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly waiting = new PagePatience();
  /** The user's own business carries the sign: it has its credit line. */
  readonly isOwn = input(false);
  readonly tier = nextTierKey();
  readonly pgDynamicContent = signal('');
  readonly error = signal<unknown>(undefined);

  ngOnInit(): void {
    void this.load();
  }
  async load(): Promise<void> {
    this.error.set(undefined);
    try {
      const answer = await this.waiting.answer(this.voriz.vorizServicePopup({ type: 'payment_guarantee_popup' }));
      this.pgDynamicContent.set(answer?.value.popup ?? '');
    } catch (error) {
      this.error.set(error);
    }
  }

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
