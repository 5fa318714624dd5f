import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { HostedGuideComponent } from '@app/ui/hosted-guide.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { LegalTypesComponent } from '@app/directors/legal-types.component';
import { FaqComponent } from '@app/ui/faq.component';
import { BusinessTypeModalPage } from './business-type-modal.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: BusinessTypeModalPage }])], exports: [RouterModule] })
export class BusinessTypeModalPageRoutingModule {}

@NgModule({
  declarations: [BusinessTypeModalPage],
  imports: [BaseModule, FaqComponent, HostedGuideComponent, LegalTypesComponent, OutcomeComponent, BusinessTypeModalPageRoutingModule],
})
export class BusinessTypeModalPageModule {}
