import { NgModule } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { RichTextComponent } from '@app/ui/rich-text.component';
import { RequestFeaturePage } from './request-feature.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: RequestFeaturePage }])], exports: [RouterModule] })
export class RequestFeaturePageRoutingModule {}

@NgModule({
  declarations: [RequestFeaturePage],
  imports: [BaseModule, ReactiveFormsModule, FieldComponent, OutcomeComponent, RichTextComponent, RequestFeaturePageRoutingModule],
})
export class RequestFeaturePageModule {}
