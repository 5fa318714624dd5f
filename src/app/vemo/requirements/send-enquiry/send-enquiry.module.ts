import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { NotFoundModule } from '@app/common/not-found/not-found.component';
import { BaseModule } from '@app/ui/base.module';
import { FormModule } from '@app/ui/form.module';
import { TileComponent } from '@app/ui/tile.component';
import { RequirementTermsComponent } from '../requirement-terms.component';
import { SendEnquiryPage } from './send-enquiry.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: SendEnquiryPage }])], exports: [RouterModule] })
export class SendEnquiryPageRoutingModule {}

@NgModule({
  declarations: [SendEnquiryPage],
  imports: [BaseModule, FormModule, NotFoundModule, RequirementTermsComponent, TileComponent, SendEnquiryPageRoutingModule],
})
export class SendEnquiryPageModule {}
