import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';
import { HelpSupportPage } from './help-support.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: HelpSupportPage }])], exports: [RouterModule] })
export class HelpSupportPageRoutingModule {}

@NgModule({ declarations: [HelpSupportPage], imports: [BaseModule, SheetComponent, HelpSupportPageRoutingModule] })
export class HelpSupportPageModule {}
