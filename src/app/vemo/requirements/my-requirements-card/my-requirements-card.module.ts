import { NgModule } from '@angular/core';
import { BaseModule } from '@app/ui/base.module';
import { ListEndComponent } from '@app/ui/list-end.component';
import { RequirementCardComponent } from '../requirement-card.component';
import { MyRequirementsCardComponent } from './my-requirements-card.component';

@NgModule({
  declarations: [MyRequirementsCardComponent],
  imports: [BaseModule, ListEndComponent, RequirementCardComponent],
  exports: [MyRequirementsCardComponent],
})
export class MyRequirementsCardModule {}
