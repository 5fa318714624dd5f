import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { StatusComponent } from '@app/ui/status.component';
import { TabBarComponent } from '@app/ui/tab-bar.component';
import { TierComponent } from '@app/ui/tier.component';
import { TileComponent } from '@app/ui/tile.component';
import { MenuPage } from './menu.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: MenuPage }])], exports: [RouterModule] })
export class MenuPageRoutingModule {}

@NgModule({
  declarations: [MenuPage],
  imports: [BaseModule, StatusComponent, TabBarComponent, TierComponent, TileComponent, MenuPageRoutingModule],
})
export class MenuPageModule {}
