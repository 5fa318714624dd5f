import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { OnboardingStepsComponent } from '@app/auth/onboarding-steps.component';
import { BaseModule } from '@app/ui/base.module';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { TileComponent } from '@app/ui/tile.component';
import { ProductLinesPage } from './product-lines.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ProductLinesPage }])], exports: [RouterModule] })
export class ProductLinesPageRoutingModule {}

@NgModule({
  declarations: [ProductLinesPage],
  imports: [BaseModule, OutcomeComponent, SearchFieldComponent, TileComponent, OnboardingStepsComponent, ProductLinesPageRoutingModule],
})
export class ProductLinesPageModule {}
