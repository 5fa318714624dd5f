import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { PickerComponent } from '@app/ui/picker.component';
import { BusinessLanguagePopupPage } from './business-language-popup.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: BusinessLanguagePopupPage }])], exports: [RouterModule] })
export class BusinessLanguagePopupPageRoutingModule {}

@NgModule({ declarations: [BusinessLanguagePopupPage], imports: [PickerComponent, PipeModule, BusinessLanguagePopupPageRoutingModule] })
export class BusinessLanguagePopupPageModule {}
