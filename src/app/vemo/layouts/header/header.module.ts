import { NgModule } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { PipeModule } from '@app/pipe.module';
import { TierComponent } from '@app/ui/tier.component';
import { TileComponent } from '@app/ui/tile.component';
import { HeaderComponent } from './header.component';

@NgModule({ declarations: [HeaderComponent], exports: [HeaderComponent], imports: [IonIcon, PipeModule, TierComponent, TileComponent] })
export class HeaderModule {}
