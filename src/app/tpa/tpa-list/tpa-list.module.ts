import { NgModule } from '@angular/core';
import { PipeModule } from '@app/pipe.module';
import { CardStripComponent } from '@app/ui/card-strip.component';
import { TaskComponent } from '@app/ui/task.component';
import { TpaListComponent } from './tpa-list.component';

@NgModule({ declarations: [TpaListComponent], exports: [TpaListComponent], imports: [CardStripComponent, PipeModule, TaskComponent] })
export class TpaListModule {}
