import { NgModule } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { CountryFieldComponent } from '@app/ui/country-field.component';
import { DateFieldComponent } from '@app/ui/date-field.component';
import { DraftNoteComponent } from '@app/ui/draft-note.component';
import { FieldComponent } from '@app/ui/field.component';
import { LaneComponent } from '@app/ui/lane.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OwnWorthComponent } from '@app/ui/own-worth.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { PhoneFieldComponent } from '@app/ui/phone-field.component';
import { PickFieldComponent } from '@app/ui/pick-field.component';
import { SelectComponent } from '@app/ui/select.component';
import { StepSummaryComponent } from '@app/ui/step-summary.component';
import { StatusComponent } from '@app/ui/status.component';
import { StepsComponent } from '@app/ui/steps.component';
import { SwitchComponent } from '@app/ui/switch.component';
import { TileComponent } from '@app/ui/tile.component';
import { OmsOrderCreatePage } from './oms-order-create.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: OmsOrderCreatePage }])], exports: [RouterModule] })
export class OmsOrderCreatePageRoutingModule {}

@NgModule({
  declarations: [OmsOrderCreatePage],
  imports: [
    BaseModule,
    CountryFieldComponent,
    DateFieldComponent,
    DraftNoteComponent,
    FieldComponent,
    SwitchComponent,
    LaneComponent,
    MoneyComponent,
    OwnWorthComponent,
    OutcomeComponent,
    PhoneFieldComponent,
    PickFieldComponent,
    ReactiveFormsModule,
    SelectComponent,
    StepSummaryComponent,
    StatusComponent,
    StepsComponent,
    TileComponent,
    OmsOrderCreatePageRoutingModule,
  ],
})
export class OmsOrderCreatePageModule {}
