import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { PickerComponent } from '@app/ui/picker.component';
import { PortMultiplePage } from './port-multiple.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: PortMultiplePage }])], exports: [RouterModule] })
export class PortMultiplePageRoutingModule {}

@NgModule({ declarations: [PortMultiplePage], imports: [PickerComponent, PipeModule, PortMultiplePageRoutingModule] })
export class PortMultiplePageModule {}
