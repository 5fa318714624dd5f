import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { InvitableBusinessComponent } from '../invitable-business.component';
import { RecommendedSellersPage } from './recommended-sellers.page';

@NgModule({
  declarations: [RecommendedSellersPage],
  imports: [
    BaseModule,
    InvitableBusinessComponent,
    ListFrameComponent,
    RefreshComponent,
    RouterModule.forChild([{ path: '', component: RecommendedSellersPage }]),
  ],
})
export class RecommendedSellersPageModule {}
