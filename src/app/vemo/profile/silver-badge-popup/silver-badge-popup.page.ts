import { Component, inject, type OnInit, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { PickerPage } from '@app/common/picker-page';
import { nextTierKey, nextTierName } from '@app/core/usage-limit';
import { translate } from '@app/core/words';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';
import { TextComponent } from '@app/ui/text.component';

const PAGE = 'Silver Badge Popup Page';

/** What it takes to carry the Silver badge, with the way there. */
@Component({
  selector: 'app-silver-badge-popup',
  imports: [BaseModule, SheetComponent, TextComponent],
  template: `<app-sheet [title]="silverBusinessTitle()" (closed)="dismiss()">
    @if (error()) {
      <app-error [error]="error()" (retry)="getSilverBadgeContent()" />
    } @else if (silverBusiness(); as text) {
      <app-text [hosted]="text" />
    } @else {
      <app-skeleton kind="text" [count]="4" />
    }
    @if (hasNext) {
      <app-act>
        <button class="btn" type="button" (click)="upgradeBenefitsSlide()">{{ 'view-benefits' | notTranslate }}</button>
      </app-act>
    }
  </app-sheet>`,
})
export class SilverBadgePopupPage extends PickerPage implements OnInit {
  private readonly voriz = inject(VorizApiService);
  private readonly nav = inject(NavController);

  readonly silverBusinessTitle = signal('');
  readonly silverBusiness = signal('');
  readonly error = signal<unknown>(undefined);
  /** Whoever has the highest tier, or none yet, has nowhere to go on. */
  readonly hasNext = !!nextTierName();

  ngOnInit(): void {
    this.getSilverBadgeContent();
  }
  getSilverBadgeContent(): void {
    this.error.set(undefined);
    this.voriz.vorizServicePopup({ type: 'silver_business_popup' }).subscribe({
      next: ({ value }) => {
        this.silverBusinessTitle.set(translate(value.tittle));
        this.silverBusiness.set(translate(value.popup));
      },
      error: (failure: unknown) => this.error.set(failure),
    });
  }

  async upgradeBenefitsSlide(): Promise<void> {
    await this.overlays.close();
    this.report(TraderEventType.Business_credibility_action, { userAction: 'Tap On View Benefits', sourcePage: PAGE });
    await this.nav.navigateForward([`/${routingURL.UpgradeBenefitsPage}`, nextTierKey()!]);
  }
  async dismiss(): Promise<void> {
    await this.overlays.close();
    this.reportPopUp(PAGE);
  }
}
