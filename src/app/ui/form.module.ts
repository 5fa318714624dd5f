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
import { FORM_DIRECTIVES } from './forms';

const PARTS = [
  ...FORM_DIRECTIVES,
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

/** The components of long forms. */
@NgModule({ imports: PARTS, exports: PARTS })
export class FormModule {}
