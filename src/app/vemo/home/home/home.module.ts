import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { SharedModule } from '@app/shared/shared.module';
import { BaseModule } from '@app/ui/base.module';
import { RefreshComponent } from '@app/ui/refresh.component';
import { RetryComponent } from '@app/ui/retry.component';
import { TabBarComponent } from '@app/ui/tab-bar.component';
import { TourComponent } from '@app/ui/tour.component';
import { TrendingDemandsCardSlideModule } from '@app/vemo/home/trending-demands-card-slide/trending-demands-card-slide.module';
import { HomePlacesComponent } from '@app/vemo/home-v1/home-places.component';
import { HomeSearchComponent } from '@app/vemo/home-v1/home-search.component';
import { HomeSlidesComponent } from '@app/vemo/home-v1/offers/home-slides.component';
import { HomeTilesComponent } from '@app/vemo/home-v1/offers/home-tiles.component';
import { HomeVideosComponent } from '@app/vemo/home-v1/offers/home-videos.component';
import { HeaderModule } from '@app/vemo/layouts/header/header.module';
import { BusinessQrcardModule } from '@app/vemo/my-services/business-qrcard/business-qrcard.module';
import { PostListCardModule } from '@app/vemo/post/post-list-card/post-list-card.module';
import { HomePage } from './home.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: HomePage }])], exports: [RouterModule] })
export class HomePageRoutingModule {}

@NgModule({
  declarations: [HomePage],
  imports: [
    BaseModule,
    BusinessQrcardModule,
    HeaderModule,
    HomePageRoutingModule,
    HomePlacesComponent,
    HomeSearchComponent,
    HomeSlidesComponent,
    HomeTilesComponent,
    HomeVideosComponent,
    PostListCardModule,
    RefreshComponent,
    RetryComponent,
    SharedModule,
    TabBarComponent,
    TourComponent,
    TrendingDemandsCardSlideModule,
  ],
})
export class HomePageModule {}
