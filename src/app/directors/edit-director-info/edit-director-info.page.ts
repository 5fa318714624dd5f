import { Component, ElementRef, inject, input, type OnDestroy } from '@angular/core';
import { PendingRequest } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { serverMessage } from '@app/core/server-message';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import { MalaysiaService } from '@app/services/malaysia.service';
import { UtilService } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { validateForm, showFirstError } from '@app/ui/first-error';
import { FORM_DIRECTIVES } from '@app/ui/forms';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { DirectorFieldsComponent } from '../director-fields.component';
import { createDirectorForm, invitationError, ownerEntry } from '../director-form';

/** Adds a director and invites them at once. Closes with `true` when the invitation was sent. */
@Component({
  selector: 'app-edit-director-info',
  imports: [BaseModule, DirectorFieldsComponent, FORM_DIRECTIVES, OutcomeComponent],
  template: `
    <app-head leave="cross" [title]="'add-a-director' | notTranslate" [back]="() => remove()" />
    <ion-content>
      <form id="director" class="sec" [formGroup]="addDirectorForm" (ngSubmit)="inviteDirector()">
        <app-director-fields [form]="addDirectorForm" [emailError]="emailError" />
      </form>
    </ion-content>
    <app-act>
      <p class="dim">{{ 'what-happens-to-director' | notTranslate }}</p>
      <app-outcome [sending]="inviting" />
      <button class="btn" type="submit" form="director" [appBusy]="inviting.isBusy()">{{ 'invite-director' | notTranslate }}</button>
    </app-act>
  `,
})
export class EditDirectorInfoPage implements OnDestroy {
  private readonly malaysia = inject(MalaysiaService);
  private readonly util = inject(UtilService);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** The email addresses of the current directors. Inviting one of them again would only send a reminder. */
  readonly known = input<readonly string[]>([]);
  readonly addDirectorForm = createDirectorForm();
  readonly inviting = new Sending({ messageFor: failure => this.errorText(serverMessage(failure)), waiting: new PendingRequest() });
  readonly exit = new PageExit({ isUnsaved: () => this.addDirectorForm.dirty });
  private isDestroyed = false;

  /** A running request continues after the page is closed, and its result shows in a toast. */
  ngOnDestroy(): void {
    this.isDestroyed = true;
  }

  get emailError(): string | null {
    const email = this.addDirectorForm.controls.directorEmailId.value.trim().toLowerCase();
    return this.known().some(other => other.toLowerCase() === email) ? translate('is-a-director-already') : null;
  }

  /** A retry is safe: a second invitation to the same person only sends a reminder. */
  async inviteDirector(): Promise<void> {
    if (!validateForm(this.addDirectorForm, this.page)) return;
    if (this.emailError) return showFirstError(this.page);
    await this.inviting.send(async () => {
      const answer = await this.inviting.waiting.send(
        this.malaysia.inviteDirectors({ ownerData: [ownerEntry(this.addDirectorForm)], sendInvite: true }),
      );
      if (!answer) return;
      const failed = invitationError(answer);
      if (failed) this.inviting.showFailure(this.errorText(failed));
      else if (this.isDestroyed) void this.util.presentToast(translate('director-is-invited'));
      else await this.exit.done(true);
    });
  }
  private errorText(failure: string): string {
    return this.isDestroyed ? `${translate('add-a-director')}: ${failure}` : failure;
  }
  remove(): void {
    void this.exit.leave();
  }
}
