import { NgModule } from '@angular/core';
import { HideHeaderDirective } from '@app/directives/hide-header.directive';

@NgModule({ imports: [HideHeaderDirective], exports: [HideHeaderDirective] })
export class SharedModule {}
