import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { ConfirmationGuard } from '@app/auth/guard/confirmation.guard';
import { BaseModule } from '@app/ui/base.module';
import { DraftNoteComponent } from '@app/ui/draft-note.component';
import { HelpComponent } from '@app/ui/help.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { BusinessDetailsComponent } from '@app/vemo/business-editor/business-details.component';
import { BusinessPhotosComponent } from '@app/vemo/business-editor/business-photos.component';
import { ProofListComponent } from '../proofs/proof-list.component';
import { EditProfilePage } from './edit-profile.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: EditProfilePage, canDeactivate: [ConfirmationGuard] }])],
  exports: [RouterModule],
})
export class EditProfilePageRoutingModule {}

@NgModule({
  declarations: [EditProfilePage],
  imports: [
    BaseModule,
    BusinessDetailsComponent,
    BusinessPhotosComponent,
    DraftNoteComponent,
    HelpComponent,
    OutcomeComponent,
    ProofListComponent,
    EditProfilePageRoutingModule,
  ],
  providers: [ConfirmationGuard],
})
export class EditProfilePageModule {}
