import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { RefreshComponent } from '@app/ui/refresh.component';
import { StarsComponent } from '@app/ui/stars.component';
import { DetailedReviewModelPage } from './detailed-review-model.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: DetailedReviewModelPage }])], exports: [RouterModule] })
export class DetailedReviewModelPageRoutingModule {}

@NgModule({
  declarations: [DetailedReviewModelPage],
  imports: [BaseModule, RefreshComponent, StarsComponent, DetailedReviewModelPageRoutingModule],
})
export class DetailedReviewModelPageModule {}
