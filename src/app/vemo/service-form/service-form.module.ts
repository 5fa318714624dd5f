import { NgModule } from '@angular/core';
import { BaseModule } from '@app/ui/base.module';
import { BecomeSilverComponent } from '@app/ui/become-silver.component';
import { FormModule } from '@app/ui/form.module';
import { FormPieceComponent } from './form-piece.component';
import { ServiceFormPage } from './service-form.page';

@NgModule({ declarations: [ServiceFormPage], imports: [BaseModule, BecomeSilverComponent, FormModule, FormPieceComponent] })
export class ServiceFormPageModule {}
