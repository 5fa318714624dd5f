import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { PickerComponent } from '@app/ui/picker.component';
import { UnitListPage } from './unit-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: UnitListPage }])], exports: [RouterModule] })
export class UnitListPageRoutingModule {}

@NgModule({ declarations: [UnitListPage], imports: [PickerComponent, PipeModule, UnitListPageRoutingModule] })
export class UnitListPageModule {}
