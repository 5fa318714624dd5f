import { NgModule } from '@angular/core';
import { AmountFieldComponent } from './amount-field.component';
import { ChoicesComponent } from './choices.component';
import { DateFieldComponent } from './date-field.component';
import { DocumentsComponent } from './documents.component';
import { DraftNoteComponent } from './draft-note.component';
import { FieldComponent } from './field.component';
import { HelpComponent } from './help.component';
import { OutcomeComponent } from './outcome.component';
import { PhoneFieldComponent } from './phone-field.component';
import { PickFieldComponent } from './pick-field.component';
import { PicturesComponent } from './pictures.component';
import { RichTextComponent } from './rich-text.component';
import { SelectComponent } from './select.component';
import { StepSummaryComponent } from './step-summary.component';
import { StepsComponent } from './steps.component';
import { SuggestComponent } from './suggest.component';
import { FORMS } from './forms';

const PARTS = [
  ...FORMS,
  AmountFieldComponent,
  ChoicesComponent,
  DateFieldComponent,
  DocumentsComponent,
  DraftNoteComponent,
  FieldComponent,
  HelpComponent,
  OutcomeComponent,
  PhoneFieldComponent,
  PickFieldComponent,
  PicturesComponent,
  RichTextComponent,
  SelectComponent,
  StepSummaryComponent,
  StepsComponent,
  SuggestComponent,
];

/** What long forms are made of. Only what a page shows is loaded with it. */
@NgModule({ imports: PARTS, exports: PARTS })
export class FormModule {}
