import { Component, inject } from '@angular/core';
import { NonNullableFormBuilder, Validators } from '@angular/forms';
import { Dialog } from '@app/core/dialog';
import { Draft } from '@app/core/draft';
import { PendingRequest } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { WebService } from '@app/services/web.service';
import { BusyComponent } from '@app/ui/busy.component';
import { DialogComponent } from '@app/ui/dialog.component';
import { FieldComponent } from '@app/ui/field.component';
import { FORM_DIRECTIVES } from '@app/ui/forms';

const PAGE = 'Firstname and lastname popup';

interface Names {
  firstName: string;
  lastName: string;
}

/** Asks a new user for their full name. Closes with true once it is saved. */
@Component({
  selector: 'app-last-name-dialog',
  imports: [BusyComponent, DialogComponent, FieldComponent, FORM_DIRECTIVES, PipeModule],
  templateUrl: './last-name-dialog.component.html',
  styles: 'p { margin-bottom: 16px; }',
})
export class LastNameDialogComponent {
  private readonly web = inject(WebService);
  private readonly _aws = inject(AwsEventService);
  private readonly dialog = new Dialog();
  private readonly formBuilder = inject(NonNullableFormBuilder);

  readonly user_cred = storage.record('user_cred');
  /** Keeps the typed names if the dialog closes before they are saved. */
  private readonly draft = new Draft<Names>('LastNameDialogComponent');
  readonly name_form = this.formBuilder.group({
    firstName: [this.draft.read()?.firstName ?? '', [Validators.required, Validators.minLength(2)]],
    lastName: [this.draft.read()?.lastName ?? '', [Validators.required, Validators.minLength(2)]],
  });
  readonly errors = { minlength: translate('at-least-two-letters') };
  /** The user has tapped "Continue". */
  isUserFromSubmitted = false;
  readonly saving = new Sending({ waiting: new PendingRequest() });

  constructor() {
    this.name_form.valueChanges.subscribe(() => this.draft.save(this.name_form.getRawValue()));
  }

  async validateUserDetail(valid: boolean, value: Names): Promise<void> {
    this.isUserFromSubmitted = true;
    this.name_form.markAllAsTouched();
    if (!valid) return;
    const names = { first_name: value.firstName, last_name: value.lastName };
    const saved = await this.saving.send(this.web.updateUserDetails(names, this.user_cred?._id ?? ''));
    if (!saved) return;
    storage.setRecord('user_cred', saved.user);
    this.draft.remove();
    this.proceedNameEvent();
    this.close(true);
  }
  close(value: boolean): void {
    this.dialog.close(value);
  }
  proceedNameEvent(): void {
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: PAGE, userAction: 'Tap on Proceed button' });
  }
}
