import { NgModule } from '@angular/core';
import { DateAgoPipe } from './date-ago.pipe';

@NgModule({ imports: [DateAgoPipe], exports: [DateAgoPipe] })
export class DateAgoModule {}
