import { NgModule } from '@angular/core';
import { SafePipe } from '@app/services/safe.pipe';

@NgModule({ imports: [SafePipe], exports: [SafePipe] })
export class safePipeModule {}
