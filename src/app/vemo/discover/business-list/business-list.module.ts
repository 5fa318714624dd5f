import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { BecomeSilverComponent } from '@app/ui/become-silver.component';
import { MarketTabComponent } from '@app/ui/market-tab.component';
import { BusinessCardComponent } from '@app/vemo/business/business-card.component';
import { BusinessRowComponent } from '@app/vemo/business/business-row.component';
import { RequestButtonsComponent } from '@app/vemo/business/request-buttons.component';
import { BusinessListPage } from './business-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: BusinessListPage }])], exports: [RouterModule] })
export class BusinessListPageRoutingModule {}

@NgModule({
  declarations: [BusinessListPage],
  imports: [
    BaseModule,
    BecomeSilverComponent,
    BusinessCardComponent,
    BusinessRowComponent,
    RequestButtonsComponent,
    MarketTabComponent,
    BusinessListPageRoutingModule,
  ],
})
export class BusinessListPageModule {}
