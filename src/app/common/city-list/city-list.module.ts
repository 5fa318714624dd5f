import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { PickerComponent } from '@app/ui/picker.component';
import { CityListPage } from './city-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: CityListPage }])], exports: [RouterModule] })
export class CityListPageRoutingModule {}

@NgModule({ declarations: [CityListPage], imports: [PickerComponent, PipeModule, CityListPageRoutingModule] })
export class CityListPageModule {}
