import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FrameComponent } from '@app/ui/frame.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { TpaDetailBottomSheetPage } from './tpa-detail-bottom-sheet.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: TpaDetailBottomSheetPage }])], exports: [RouterModule] })
export class TpaDetailBottomSheetPageRoutingModule {}

@NgModule({
  declarations: [TpaDetailBottomSheetPage],
  imports: [BaseModule, FrameComponent, SheetComponent, TpaDetailBottomSheetPageRoutingModule],
})
export class TpaDetailBottomSheetPageModule {}
