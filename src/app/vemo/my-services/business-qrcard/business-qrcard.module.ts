import { NgModule } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { PipeModule } from '@app/pipe.module';
import { BusyComponent } from '@app/ui/busy.component';
import { QrComponent } from '@app/ui/qr.component';
import { TierComponent } from '@app/ui/tier.component';
import { BusinessQrcardComponent } from './business-qrcard.component';

@NgModule({
  declarations: [BusinessQrcardComponent],
  exports: [BusinessQrcardComponent],
  imports: [BusyComponent, IonIcon, PipeModule, QrComponent, TierComponent],
})
export class BusinessQrcardModule {}
