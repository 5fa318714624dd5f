import { NgModule } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { PicturesComponent } from '@app/ui/pictures.component';
import { VerificationDocumentPage } from './verification-document.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: VerificationDocumentPage }])], exports: [RouterModule] })
export class VerificationDocumentPageRoutingModule {}

@NgModule({
  declarations: [VerificationDocumentPage],
  imports: [BaseModule, FormsModule, FieldComponent, PicturesComponent, VerificationDocumentPageRoutingModule],
})
export class VerificationDocumentPageModule {}
