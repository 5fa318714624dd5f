import { NgModule } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { BaseModule } from '@app/ui/base.module';
import { ChoicesComponent } from '@app/ui/choices.component';
import { CountUpComponent } from '@app/ui/count-up.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { ConatinerDetailsModalPage } from './conatiner-details-modal.page';

@NgModule({
  declarations: [ConatinerDetailsModalPage],
  imports: [BaseModule, ChoicesComponent, CountUpComponent, FormsModule, SheetComponent],
})
export class ConatinerDetailsModalPageModule {}
