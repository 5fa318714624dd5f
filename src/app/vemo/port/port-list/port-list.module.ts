import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { PickerComponent } from '@app/ui/picker.component';
import { PortListPage } from './port-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: PortListPage }])], exports: [RouterModule] })
export class PortListPageRoutingModule {}

@NgModule({ declarations: [PortListPage], imports: [PickerComponent, PipeModule, PortListPageRoutingModule] })
export class PortListPageModule {}
