import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { HelpComponent } from '@app/ui/help.component';
import { CoversComponent } from '@app/vemo/business-editor/covers.component';
import { BusinessCardImageModalPage } from './business-card-image-modal.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: BusinessCardImageModalPage }])], exports: [RouterModule] })
export class BusinessCardImageModalPageRoutingModule {}

@NgModule({
  declarations: [BusinessCardImageModalPage],
  imports: [BaseModule, CoversComponent, HelpComponent, BusinessCardImageModalPageRoutingModule],
})
export class BusinessCardImageModalPageModule {}
