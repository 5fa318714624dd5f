import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { GuideComponent } from '@app/ui/guide.component';
import { HelpComponent } from '@app/ui/help.component';
import { QuestionsComponent } from '@app/ui/questions.component';
import { RetryComponent } from '@app/ui/retry.component';
import { ServiceRowsComponent } from '../my-services/service-rows.component';
import { ServicesFormPage } from './services-form.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ServicesFormPage }])], exports: [RouterModule] })
export class ServicesFormPageRoutingModule {}

@NgModule({
  declarations: [ServicesFormPage],
  imports: [
    BaseModule,
    GuideComponent,
    HelpComponent,
    QuestionsComponent,
    RetryComponent,
    ServiceRowsComponent,
    ServicesFormPageRoutingModule,
  ],
})
export class ServicesFormPageModule {}
