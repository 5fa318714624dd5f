import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { PickerComponent } from '@app/ui/picker.component';
import { TabDirective } from '@app/ui/tab.directive';
import { BusinessCommonFilterPage } from './business-common-filter.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: BusinessCommonFilterPage }])], exports: [RouterModule] })
export class BusinessCommonFilterPageRoutingModule {}

@NgModule({
  declarations: [BusinessCommonFilterPage],
  imports: [PickerComponent, PipeModule, TabDirective, BusinessCommonFilterPageRoutingModule],
})
export class BusinessCommonFilterPageModule {}
