import { NgModule } from '@angular/core';
import { PipeModule } from '@app/pipe.module';
import { PickerComponent } from '@app/ui/picker.component';
import { FfProductListModalPage } from './ff-product-list-modal.page';

@NgModule({ declarations: [FfProductListModalPage], imports: [PickerComponent, PipeModule] })
export class FfProductListModalPageModule {}
