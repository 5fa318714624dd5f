import { Component, inject, input, type OnInit, type WritableSignal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { businessPage } from '@app/core/address';
import { PopupPage } from '@app/common/popup-page';
import { rememberPage } from '@app/core/remember-page';
import type { BusinessDirectoryRow } from '@app/records/network';
import { UsageGate } from '@app/services/usage-gate.service';
import { BaseModule } from '@app/ui/base.module';
import { type PriceLane, SellerPrices } from '../seller-prices';
import { SellerPricesComponent } from '../seller-prices.component';

/**
 * All prices of a product on one lane: `overlays.modal('ProductSellerPricesListPage', { _id, typesellerprices })`. The opener can pass its
 * own `lane`, which then holds every choice made here, however the user leaves.
 */
@Component({
  selector: 'app-product-seller-prices-list',
  imports: [BaseModule, SellerPricesComponent],
  template: `
    <app-head leave="cross" [title]="'sellers-prices' | notTranslate" [back]="() => dismiss()" />
    <ion-content>
      <app-seller-prices class="sec" [prices]="prices" (opened)="viewBusinessProfile($event)" (chat)="chatDetail($event)" />
    </ion-content>
  `,
})
export class ProductSellerPricesListPage extends PopupPage implements OnInit {
  private readonly gate = inject(UsageGate);
  private readonly nav = inject(NavController);

  readonly _id = input('');
  readonly typesellerprices = input<string>();
  readonly lane = input<WritableSignal<PriceLane>>();

  readonly prices = new SellerPrices({ _id: this._id, limit: 1000, countryPicker: 'CountryListPage' });

  ngOnInit(): void {
    const { prices } = this;
    const typesellerprices = this.typesellerprices();
    prices.lane = this.lane() ?? prices.lane;
    if (typesellerprices) prices.lane.update(lane => ({ ...lane, typesellerprices }));
  }

  /** Opens a chat, unless it would be a new one beyond the tier's limit. */
  async chatDetail({ organization_id }: BusinessDirectoryRow): Promise<void> {
    const isHere = rememberPage();
    await this.gate.chat(organization_id._id);
    // The chat opens behind this list, so the list closes.
    if (!isHere()) await this.overlays.close();
  }
  async viewBusinessProfile({ _id, organization_id }: BusinessDirectoryRow): Promise<void> {
    await this.overlays.close();
    await this.nav.navigateForward(businessPage(_id, organization_id.organization_name));
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
