import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { PickerComponent } from '@app/ui/picker.component';
import { CountryListPage } from './country-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: CountryListPage }])], exports: [RouterModule] })
export class CountryListPageRoutingModule {}

@NgModule({ declarations: [CountryListPage], imports: [PickerComponent, PipeModule, CountryListPageRoutingModule] })
export class CountryListPageModule {}
