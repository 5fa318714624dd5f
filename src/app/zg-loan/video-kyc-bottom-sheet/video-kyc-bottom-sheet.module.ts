import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';
import { VideoKycBottomSheetPage } from './video-kyc-bottom-sheet.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: VideoKycBottomSheetPage }])], exports: [RouterModule] })
export class VideoKycBottomSheetPageRoutingModule {}

@NgModule({ declarations: [VideoKycBottomSheetPage], imports: [BaseModule, SheetComponent, VideoKycBottomSheetPageRoutingModule] })
export class VideoKycBottomSheetPageModule {}
