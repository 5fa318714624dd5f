import { NgModule } from '@angular/core';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { TabBarComponent } from '@app/ui/tab-bar.component';
import { TabsPageRoutingModule } from './tabs-routing.module';
import { TabsPage } from './tabs.page';

@NgModule({ declarations: [TabsPage], imports: [IonRouterOutlet, TabBarComponent, TabsPageRoutingModule] })
export class TabsPageModule {}
