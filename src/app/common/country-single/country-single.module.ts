import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { PickerComponent } from '@app/ui/picker.component';
import { CountrySinglePage } from './country-single.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: CountrySinglePage }])], exports: [RouterModule] })
export class CountrySinglePageRoutingModule {}

@NgModule({ declarations: [CountrySinglePage], imports: [PickerComponent, PipeModule, CountrySinglePageRoutingModule] })
export class CountrySinglePageModule {}
