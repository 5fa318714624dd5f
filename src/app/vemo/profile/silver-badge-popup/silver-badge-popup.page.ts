import { Component, computed, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { PopupPage } from '@app/common/popup-page';
import { nextTierKey, nextTierName } from '@app/core/usage-limit';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';
import { TextComponent } from '@app/ui/text.component';

const PAGE = 'Silver Badge Popup Page';

/** Explains the requirements for the Silver badge, with a link to the benefits of the next tier. */
@Component({
  selector: 'app-silver-badge-popup',
  imports: [BaseModule, SheetComponent, TextComponent],
  template: `<app-sheet [title]="silverBusinessTitle() | notTranslate" (closed)="dismiss()">
    @if (silverBusiness.value(); as it) {
      <app-text [hosted]="it.popup | notTranslate" />
    } @else {
      <app-awaited [record]="silverBusiness"><app-skeleton kind="text" [count]="4" /></app-awaited>
    }
    @if (hasNextTier) {
      <app-act>
        <button class="btn" type="button" (click)="upgradeBenefitsSlide()">{{ 'view-benefits' | notTranslate }}</button>
      </app-act>
    }
  </app-sheet>`,
})
export class SilverBadgePopupPage extends PopupPage {
  private readonly voriz = inject(VorizApiService);
  private readonly nav = inject(NavController);

  readonly getSilverBadgeContent = () => this.voriz.vorizServicePopup({ type: 'silver_business_popup' }).pipe(map(({ value }) => value));
  readonly silverBusiness = new LoadedRecord(this.getSilverBadgeContent);
  readonly silverBusinessTitle = computed(() => this.silverBusiness.value()?.tittle);
  /** Whether a higher tier is available to the business. */
  readonly hasNextTier = !!nextTierName();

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
