import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { TpaListModule } from '@app/tpa/tpa-list/tpa-list.module';
import { BaseModule } from '@app/ui/base.module';
import { InTurnDirective } from '@app/ui/in-turn.directive';
import { RefreshComponent } from '@app/ui/refresh.component';
import { ToComeComponent } from '@app/ui/to-come.component';
import { DeliveryNoteListPage } from '@app/vemo/delivery-note/delivery-note-list/delivery-note-list.page';
import { HeaderModule } from '@app/vemo/layouts/header/header.module';
import { TrendingDemandsCardSlideModule } from '@app/vemo/home/trending-demands-card-slide/trending-demands-card-slide.module';
import { BusinessQrcardModule } from '@app/vemo/my-services/business-qrcard/business-qrcard.module';
import { IDNListPage } from '@app/vemo/IDN/idn-list/idn-list.page';
import { LoanInfoCardModule } from '@app/zg-loan/loan-info-card/loan-info-card.module';
import { HomeChecksComponent } from './checks/home-checks.component';
import { HomeManagerComponent } from './desk/home-manager.component';
import { HomeNextComponent } from './home-next.component';
import { HomePlacesComponent } from './home-places.component';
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
    DeliveryNoteListPage,
    HeaderModule,
    HomeChecksComponent,
    HomeManagerComponent,
    HomeMoneyComponent,
    HomeNextComponent,
    HomePlacesComponent,
    HomeSearchComponent,
    HomeSlidesComponent,
    HomeTilesComponent,
    HomeV1PageRoutingModule,
    HomeVideosComponent,
    IDNListPage,
    InTurnDirective,
    LoanInfoCardModule,
    RefreshComponent,
    ToComeComponent,
    TpaListModule,
    TrendingDemandsCardSlideModule,
  ],
})
export class HomeV1PageModule {}
