import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { LongTextComponent } from '@app/ui/long-text.component';
import { MoneyComponent } from '@app/ui/money.component';
import { SlidesComponent } from '@app/ui/slides.component';
import { StatusComponent } from '@app/ui/status.component';
import { TierComponent } from '@app/ui/tier.component';
import { TileComponent } from '@app/ui/tile.component';
import { MyProductDetailPage } from './my-product-detail.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: MyProductDetailPage }])], exports: [RouterModule] })
export class MyProductDetailPageRoutingModule {}

@NgModule({
  declarations: [MyProductDetailPage],
  imports: [
    BaseModule,
    FactsComponent,
    LongTextComponent,
    MoneyComponent,
    MyProductDetailPageRoutingModule,
    SlidesComponent,
    StatusComponent,
    TierComponent,
    TileComponent,
  ],
})
export class MyProductDetailPageModule {}
