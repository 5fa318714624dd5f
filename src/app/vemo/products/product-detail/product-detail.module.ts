import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { ListEndComponent } from '@app/ui/list-end.component';
import { MoneyComponent } from '@app/ui/money.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { RetryComponent } from '@app/ui/retry.component';
import { StatusComponent } from '@app/ui/status.component';
import { TextComponent } from '@app/ui/text.component';
import { TileComponent } from '@app/ui/tile.component';
import { BusinessRowComponent } from '@app/vemo/business/business-row.component';
import { RequirementCardComponent } from '@app/vemo/requirements/requirement-card.component';
import { ProductStripComponent } from '../product-strip.component';
import { SellerPricesComponent } from '../seller-prices.component';
import { ProductDetailPage } from './product-detail.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ProductDetailPage }])], exports: [RouterModule] })
export class ProductDetailPageRoutingModule {}

@NgModule({
  declarations: [ProductDetailPage],
  imports: [
    BaseModule,
    BusinessRowComponent,
    FactsComponent,
    ListEndComponent,
    MoneyComponent,
    ProductDetailPageRoutingModule,
    ProductStripComponent,
    RefreshComponent,
    RequirementCardComponent,
    RetryComponent,
    SellerPricesComponent,
    StatusComponent,
    TextComponent,
    TileComponent,
  ],
})
export class ProductDetailPageModule {}
