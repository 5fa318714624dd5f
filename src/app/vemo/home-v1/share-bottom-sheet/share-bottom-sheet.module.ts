import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { QrComponent } from '@app/ui/qr.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { TierComponent } from '@app/ui/tier.component';
import { TileComponent } from '@app/ui/tile.component';
import { ShareBottomSheetPage } from './share-bottom-sheet.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ShareBottomSheetPage }])], exports: [RouterModule] })
export class ShareBottomSheetPageRoutingModule {}

@NgModule({
  declarations: [ShareBottomSheetPage],
  imports: [BaseModule, QrComponent, SheetComponent, TierComponent, TileComponent, ShareBottomSheetPageRoutingModule],
})
export class ShareBottomSheetPageModule {}
