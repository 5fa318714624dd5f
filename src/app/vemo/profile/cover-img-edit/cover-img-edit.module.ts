import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { ConfirmationGuard } from '@app/auth/guard/confirmation.guard';
import { BaseModule } from '@app/ui/base.module';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { CoversComponent } from '@app/vemo/business-editor/covers.component';
import { CoverImgEditPage } from './cover-img-edit.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: CoverImgEditPage, canDeactivate: [ConfirmationGuard] }])],
  exports: [RouterModule],
  providers: [ConfirmationGuard],
})
export class CoverImgEditPageRoutingModule {}

@NgModule({
  declarations: [CoverImgEditPage],
  imports: [BaseModule, CoversComponent, OutcomeComponent, CoverImgEditPageRoutingModule],
})
export class CoverImgEditPageModule {}
