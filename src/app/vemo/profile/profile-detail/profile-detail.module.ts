import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { BecomeSilverComponent } from '@app/ui/become-silver.component';
import { FactsComponent } from '@app/ui/facts.component';
import { FlagComponent } from '@app/ui/flag.component';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { LongTextComponent } from '@app/ui/long-text.component';
import { TierComponent } from '@app/ui/tier.component';
import { TileComponent } from '@app/ui/tile.component';
import { PostCardComponent } from '@app/vemo/post/post-card.component';
import { MyProductListModule, ProductListModule } from '@app/vemo/products/product-list/product-list.component';
import { MyRequirementsCardModule } from '@app/vemo/requirements/my-requirements-card/my-requirements-card.module';
import { RequirementsListCardModule } from '@app/vemo/requirements/requirements-list-card/requirements-list-card.module';
import { ReviewListCardModule } from '../reviews/review-list-card.module';
import { ReviewSlideListModule } from '../reviews/review-slide-list.module';
import { ProfileDetailPage } from './profile-detail.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ProfileDetailPage }])], exports: [RouterModule] })
export class ProfileDetailPageRoutingModule {}

@NgModule({
  declarations: [ProfileDetailPage],
  imports: [
    BaseModule,
    BecomeSilverComponent,
    FactsComponent,
    FlagComponent,
    ListFrameComponent,
    LongTextComponent,
    MyProductListModule,
    MyRequirementsCardModule,
    PostCardComponent,
    ProductListModule,
    RequirementsListCardModule,
    ReviewListCardModule,
    ReviewSlideListModule,
    TierComponent,
    TileComponent,
    ProfileDetailPageRoutingModule,
  ],
})
export class ProfileDetailPageModule {}
