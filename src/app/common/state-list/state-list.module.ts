import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { PickerComponent } from '@app/ui/picker.component';
import { StateListPage } from './state-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: StateListPage }])], exports: [RouterModule] })
export class StateListPageRoutingModule {}

@NgModule({ declarations: [StateListPage], imports: [PickerComponent, PipeModule, StateListPageRoutingModule] })
export class StateListPageModule {}
