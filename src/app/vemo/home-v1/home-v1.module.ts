import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { RefreshComponent } from '@app/ui/refresh.component';
import { HeaderModule } from '@app/vemo/layouts/header/header.module';
import { TrendingDemandsCardSlideModule } from '@app/vemo/home/trending-demands-card-slide/trending-demands-card-slide.module';
import { BusinessQrcardModule } from '@app/vemo/my-services/business-qrcard/business-qrcard.module';
import { LoanInfoCardModule } from '@app/zg-loan/loan-info-card/loan-info-card.module';
import { HomeChecksComponent } from './checks/home-checks.component';
import { HomeManagerComponent } from './desk/home-manager.component';
import { HomeSearchComponent } from './home-search.component';
import { HomeV1Page } from './home-v1.page';
import { HomeMoneyComponent } from './money/home-money.component';
import { HomeSlidesComponent } from './offers/home-slides.component';
import { HomeTilesComponent } from './offers/home-tiles.component';
import { HomeVideosComponent } from './offers/home-videos.component';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: HomeV1Page }])], exports: [RouterModule] })
export class HomeV1PageRoutingModule {}

@NgModule({
  declarations: [HomeV1Page],
  imports: [
    BaseModule,
    BusinessQrcardModule,
    HeaderModule,
    HomeChecksComponent,
    HomeManagerComponent,
    HomeMoneyComponent,
    HomeSearchComponent,
    HomeSlidesComponent,
    HomeTilesComponent,
    HomeV1PageRoutingModule,
    HomeVideosComponent,
    LoanInfoCardModule,
    RefreshComponent,
    TrendingDemandsCardSlideModule,
  ],
})
export class HomeV1PageModule {}
