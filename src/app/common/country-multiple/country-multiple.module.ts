import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { PickerComponent } from '@app/ui/picker.component';
import { CountryMultiplePage } from './country-multiple.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: CountryMultiplePage }])], exports: [RouterModule] })
export class CountryMultiplePageRoutingModule {}

@NgModule({ declarations: [CountryMultiplePage], imports: [PickerComponent, PipeModule, CountryMultiplePageRoutingModule] })
export class CountryMultiplePageModule {}
