import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { BecomeSilverComponent } from '@app/ui/become-silver.component';
import { FormModule } from '@app/ui/form.module';
import { MoneyComponent } from '@app/ui/money.component';
import { TileComponent } from '@app/ui/tile.component';
import { RequirementTermsComponent } from '../requirement-terms.component';
import { RequirementsCreatePage } from './requirements-create.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: RequirementsCreatePage }])], exports: [RouterModule] })
export class RequirementsCreatePageRoutingModule {}

@NgModule({
  declarations: [RequirementsCreatePage],
  imports: [
    BaseModule,
    BecomeSilverComponent,
    FormModule,
    MoneyComponent,
    RequirementTermsComponent,
    TileComponent,
    RequirementsCreatePageRoutingModule,
  ],
})
export class RequirementsCreatePageModule {}
