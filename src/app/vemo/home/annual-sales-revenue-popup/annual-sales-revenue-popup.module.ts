import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { PickerComponent } from '@app/ui/picker.component';
import { AnnualSalesRevenuePopupPage } from './annual-sales-revenue-popup.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: AnnualSalesRevenuePopupPage }])], exports: [RouterModule] })
export class AnnualSalesRevenuePopupPageRoutingModule {}

@NgModule({ declarations: [AnnualSalesRevenuePopupPage], imports: [PickerComponent, PipeModule, AnnualSalesRevenuePopupPageRoutingModule] })
export class AnnualSalesRevenuePopupPageModule {}
