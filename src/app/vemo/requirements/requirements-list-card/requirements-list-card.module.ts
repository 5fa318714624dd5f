import { NgModule } from '@angular/core';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RequirementCardComponent } from '../requirement-card.component';
import { RequirementsListCardComponent } from './requirements-list-card.component';

@NgModule({
  declarations: [RequirementsListCardComponent],
  exports: [RequirementsListCardComponent],
  imports: [BaseModule, ListFrameComponent, RequirementCardComponent],
})
export class RequirementsListCardModule {}
