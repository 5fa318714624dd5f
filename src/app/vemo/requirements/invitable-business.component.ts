import { Component, inject, input, linkedSignal, output } from '@angular/core';
import { Patience } from '@app/core/patience';
import { tapMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { BusinessDirectoryRow } from '@app/records/network';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { RequirementsService } from '@app/services/requirements.service';
import { UtilService } from '@app/services/util.service';
import { BusinessRowComponent } from '@app/vemo/business/business-row.component';

/** A business, and whether it has been asked to answer a requirement. */
export type InvitableBusiness = BusinessDirectoryRow & { invited?: boolean };

/** A row of a list (`class="list"`): a business that the owner of a requirement can ask for an answer. */
@Component({
  selector: 'app-invitable-business',
  imports: [BusinessRowComponent, NotTranslatePipe],
  styles: `
    .btn {
      flex: none;
      width: auto;
    }
  `,
  template: `
    <app-business-row [business]="business()" (opened)="opened.emit()">
      @if (isInvited()) {
        <span class="st good">{{ 'invited' | notTranslate }}</span>
      } @else {
        <button class="btn soft slim" type="button" [attr.aria-label]="invitation" (click)="invite()">{{ 'invite' | notTranslate }}</button>
      }
    </app-business-row>
  `,
})
export class InvitableBusinessComponent {
  readonly business = input.required<InvitableBusiness>();
  /** What it is to answer. */
  readonly requirementId = input.required<string>();
  readonly opened = output<void>();
  /** The tap, for pages that report it. */
  readonly asked = output<void>();
  readonly isInvited = linkedSignal(() => !!this.business().invited);

  private readonly requirements = inject(RequirementsService);
  private readonly util = inject(UtilService);

  get invitation(): string {
    return `${translate('invite')} ${this.business().organization_id.organization_name || translate('business')}`;
  }

  /** Shows at once, since the owner goes down a whole list of them. */
  async invite(): Promise<void> {
    const { _id, organization_id } = this.business();
    this.isInvited.set(true);
    this.asked.emit();
    try {
      const invitee = { invitee_profile_id: _id, invitee_org_id: organization_id._id };
      await new Patience().answer(this.requirements.getInviteUser({ requirement_id: this.requirementId(), ...invitee }));
    } catch (failure) {
      this.isInvited.set(false);
      void this.util.presentToast(`${this.invitation}: ${tapMessage(failure)}`);
    }
  }
}
