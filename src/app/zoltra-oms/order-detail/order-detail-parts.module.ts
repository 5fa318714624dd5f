import { NgModule } from '@angular/core';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { LaneComponent } from '@app/ui/lane.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OwnWorthComponent } from '@app/ui/own-worth.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { RetryComponent } from '@app/ui/retry.component';
import { StatusComponent } from '@app/ui/status.component';
import { TileComponent } from '@app/ui/tile.component';
import { OrderFreightComponent } from './order-freight.component';

const PARTS = [
  BaseModule,
  FactsComponent,
  LaneComponent,
  MoneyComponent,
  OwnWorthComponent,
  OrderFreightComponent,
  OutcomeComponent,
  RefreshComponent,
  RetryComponent,
  StatusComponent,
  TileComponent,
];

/** What the page of an order shows, on whichever side. */
@NgModule({ imports: PARTS, exports: PARTS })
export class OrderDetailPartsModule {}
