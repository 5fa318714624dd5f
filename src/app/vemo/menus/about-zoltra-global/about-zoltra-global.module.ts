import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { TileComponent } from '@app/ui/tile.component';
import { AboutZoltraGlobalPage } from './about-zoltra-global.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: AboutZoltraGlobalPage }])], exports: [RouterModule] })
export class AboutZoltraGlobalPageRoutingModule {}

@NgModule({ declarations: [AboutZoltraGlobalPage], imports: [BaseModule, TileComponent, AboutZoltraGlobalPageRoutingModule] })
export class AboutZoltraGlobalPageModule {}
