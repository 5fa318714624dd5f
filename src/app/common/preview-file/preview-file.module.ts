import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { PdfComponent } from '@app/ui/pdf.component';
import { ZoomComponent } from '@app/ui/zoom.component';
import { PreviewFilePage } from './preview-file.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: PreviewFilePage }])], exports: [RouterModule] })
export class PreviewFilePageRoutingModule {}

@NgModule({ declarations: [PreviewFilePage], imports: [BaseModule, PdfComponent, ZoomComponent, PreviewFilePageRoutingModule] })
export class PreviewFilePageModule {}
