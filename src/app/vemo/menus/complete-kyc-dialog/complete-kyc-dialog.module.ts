import { NgModule } from '@angular/core';
import { MatDialogModule } from '@angular/material/dialog';
import { PipeModule } from '@app/pipe.module';
import { CompleteKycDialogComponent } from './complete-kyc-dialog.component';

@NgModule({
  declarations: [CompleteKycDialogComponent],
  imports: [MatDialogModule, PipeModule],
  exports: [CompleteKycDialogComponent],
})
export class CompleteKycDialogModule {}
