import { NgModule } from '@angular/core';
import { ProductCollectionSlideComponent } from './product-collection-slide.component';

@NgModule({ declarations: [ProductCollectionSlideComponent], exports: [ProductCollectionSlideComponent] })
export class ProductCollectionSlideModule {}
