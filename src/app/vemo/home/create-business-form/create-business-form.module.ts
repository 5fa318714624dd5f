import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { ConfirmationGuard } from '@app/auth/guard/confirmation.guard';
import { BaseModule } from '@app/ui/base.module';
import { DraftNoteComponent } from '@app/ui/draft-note.component';
import { HelpComponent } from '@app/ui/help.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { BusinessDetailsComponent } from '@app/vemo/business-editor/business-details.component';
import { CreateBusinessFormPage } from './create-business-form.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: CreateBusinessFormPage, canDeactivate: [ConfirmationGuard] }])],
  exports: [RouterModule],
})
export class CreateBusinessFormPageRoutingModule {}

@NgModule({
  declarations: [CreateBusinessFormPage],
  imports: [BaseModule, BusinessDetailsComponent, DraftNoteComponent, HelpComponent, OutcomeComponent, CreateBusinessFormPageRoutingModule],
  providers: [ConfirmationGuard],
})
export class CreateBusinessFormPageModule {}
