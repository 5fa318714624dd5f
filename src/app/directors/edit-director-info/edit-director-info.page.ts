import { Component, ElementRef, inject, input, type OnDestroy } from '@angular/core';
import { Patience } from '@app/core/patience';
import { Sending } from '@app/core/sending';
import { serverMessage } from '@app/core/server-message';
import { WayOut } from '@app/core/way-out';
import { translate } from '@app/core/words';
import { MalaysiaService } from '@app/services/malaysia.service';
import { UtilService } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { isRight, showFirstError } from '@app/ui/first-error';
import { FORMS } from '@app/ui/forms';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { DirectorFieldsComponent } from '../director-fields.component';
import { directorForm, notInvited, ownerEntry } from '../director-form';

/** Names one more director and invites them at once. Closes with true when the invitation went out. */
@Component({
  selector: 'app-edit-director-info',
  imports: [BaseModule, DirectorFieldsComponent, FORMS, OutcomeComponent],
  template: `
    <app-head leave="cross" [title]="'add-a-director' | notTranslate" [back]="() => remove()" />
    <ion-content>
      <form id="director" class="sec" [formGroup]="addDirectorForm" (ngSubmit)="inviteDirector()">
        <app-director-fields [form]="addDirectorForm" [emailError]="emailError" />
      </form>
    </ion-content>
    <app-act>
      <p class="dim">{{ 'what-happens-to-director' | notTranslate }}</p>
      <app-outcome [of]="inviting" />
      <button class="btn" type="submit" form="director" [appBusy]="inviting.isBusy()">{{ 'invite-director' | notTranslate }}</button>
    </app-act>
  `,
})
export class EditDirectorInfoPage implements OnDestroy {
  private readonly malaysia = inject(MalaysiaService);
  private readonly util = inject(UtilService);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** The addresses of those who are directors already: an invitation to one of them would only remind them. */
  readonly known = input<readonly string[]>([]);
  readonly addDirectorForm = directorForm();
  readonly inviting = new Sending({ say: failure => this.told(serverMessage(failure)), waiting: new Patience() });
  readonly way = new WayOut({ isUnsaved: () => this.addDirectorForm.dirty });
  private isGone = false;

  /** An invitation on its way goes on, and its outcome is told wherever the user is by then. */
  ngOnDestroy(): void {
    this.isGone = true;
  }

  get emailError(): string | null {
    const email = this.addDirectorForm.controls.directorEmailId.value.trim().toLowerCase();
    return this.known().some(other => other.toLowerCase() === email) ? translate('is-a-director-already') : null;
  }

  /** Inviting somebody a second time only reminds them, so nothing is lost by another try. */
  async inviteDirector(): Promise<void> {
    if (!isRight(this.addDirectorForm, this.page)) return;
    if (this.emailError) return showFirstError(this.page);
    await this.inviting.send(async () => {
      const answer = await this.inviting.waiting.answer(
        this.malaysia.inviteDirectors({ ownerData: [ownerEntry(this.addDirectorForm)], sendInvite: true }),
      );
      if (!answer) return;
      const failed = notInvited(answer);
      if (failed) this.inviting.refuse(this.told(failed));
      else if (this.isGone) void this.util.presentToast(translate('director-is-invited'));
      else await this.way.done(true);
    });
  }
  private told(failure: string): string {
    return this.isGone ? `${translate('add-a-director')}: ${failure}` : failure;
  }
  remove(): void {
    void this.way.out();
  }
}
