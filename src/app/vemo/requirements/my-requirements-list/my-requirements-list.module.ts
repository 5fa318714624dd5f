import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { RefreshComponent } from '@app/ui/refresh.component';
import { MyRequirementsCardModule } from '../my-requirements-card/my-requirements-card.module';
import { MyRequirementsListPage } from './my-requirements-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: MyRequirementsListPage }])], exports: [RouterModule] })
export class MyRequirementsListPageRoutingModule {}

@NgModule({
  declarations: [MyRequirementsListPage],
  imports: [BaseModule, MyRequirementsCardModule, RefreshComponent, MyRequirementsListPageRoutingModule],
})
export class MyRequirementsListPageModule {}
