import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { PickerComponent } from '@app/ui/picker.component';
import { CategorySubcategoryMultiModelPage } from './category-subcategory-multi-model.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: CategorySubcategoryMultiModelPage }])], exports: [RouterModule] })
export class CategorySubcategoryMultiModelPageRoutingModule {}

@NgModule({
  declarations: [CategorySubcategoryMultiModelPage],
  imports: [PickerComponent, PipeModule, CategorySubcategoryMultiModelPageRoutingModule],
})
export class CategorySubcategoryMultiModelPageModule {}
