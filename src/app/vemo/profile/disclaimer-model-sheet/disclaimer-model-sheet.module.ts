import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';
import { TextComponent } from '@app/ui/text.component';
import { DisclaimerModelSheetPage } from './disclaimer-model-sheet.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: DisclaimerModelSheetPage }])], exports: [RouterModule] })
export class DisclaimerModelSheetPageRoutingModule {}

@NgModule({
  declarations: [DisclaimerModelSheetPage],
  imports: [BaseModule, SheetComponent, TextComponent, DisclaimerModelSheetPageRoutingModule],
})
export class DisclaimerModelSheetPageModule {}
