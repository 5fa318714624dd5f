import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';
import { TextComponent } from '@app/ui/text.component';
import { SilverBadgePopupPage } from './silver-badge-popup.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: SilverBadgePopupPage }])], exports: [RouterModule] })
export class SilverBadgePopupPageRoutingModule {}

@NgModule({ declarations: [SilverBadgePopupPage], imports: [BaseModule, SheetComponent, TextComponent, SilverBadgePopupPageRoutingModule] })
export class SilverBadgePopupPageModule {}
