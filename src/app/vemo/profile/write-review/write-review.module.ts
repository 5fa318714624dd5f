import { NgModule } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { DraftNoteComponent } from '@app/ui/draft-note.component';
import { FieldComponent } from '@app/ui/field.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { StarsComponent } from '@app/ui/stars.component';
import { WriteReviewPage } from './write-review.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: WriteReviewPage }])], exports: [RouterModule] })
export class WriteReviewPageRoutingModule {}

@NgModule({
  declarations: [WriteReviewPage],
  imports: [BaseModule, DraftNoteComponent, FieldComponent, FormsModule, OutcomeComponent, StarsComponent, WriteReviewPageRoutingModule],
})
export class WriteReviewPageModule {}
