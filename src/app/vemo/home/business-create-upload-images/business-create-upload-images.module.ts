import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { ConfirmationGuard } from '@app/auth/guard/confirmation.guard';
import { BaseModule } from '@app/ui/base.module';
import { DraftNoteComponent } from '@app/ui/draft-note.component';
import { HelpComponent } from '@app/ui/help.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { BusinessPhotosComponent } from '@app/vemo/business-editor/business-photos.component';
import { BusinessCreateUploadImagesPage } from './business-create-upload-images.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: BusinessCreateUploadImagesPage, canDeactivate: [ConfirmationGuard] }])],
  exports: [RouterModule],
})
export class BusinessCreateUploadImagesPageRoutingModule {}

@NgModule({
  declarations: [BusinessCreateUploadImagesPage],
  imports: [
    BaseModule,
    BusinessPhotosComponent,
    DraftNoteComponent,
    HelpComponent,
    OutcomeComponent,
    BusinessCreateUploadImagesPageRoutingModule,
  ],
  providers: [ConfirmationGuard],
})
export class BusinessCreateUploadImagesPageModule {}
