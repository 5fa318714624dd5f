import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { CardStripComponent } from '@app/ui/card-strip.component';
import { ChoicesComponent } from '@app/ui/choices.component';
import { ListEndComponent } from '@app/ui/list-end.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { TierComponent } from '@app/ui/tier.component';
import { TileComponent } from '@app/ui/tile.component';
import { OmsBusinessListPage } from './oms-business-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: OmsBusinessListPage }])], exports: [RouterModule] })
export class OmsBusinessListPageRoutingModule {}

@NgModule({
  declarations: [OmsBusinessListPage],
  imports: [
    BaseModule,
    CardStripComponent,
    ChoicesComponent,
    ListEndComponent,
    SearchFieldComponent,
    TierComponent,
    TileComponent,
    OmsBusinessListPageRoutingModule,
  ],
})
export class OmsBusinessListPageModule {}
