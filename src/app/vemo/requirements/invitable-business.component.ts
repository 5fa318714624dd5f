import { Component, inject, input, linkedSignal, output } from '@angular/core';
import { PendingRequest } from '@app/core/pending-request';
import { tapMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { BusinessDirectoryRow } from '@app/records/network';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { RequirementsService } from '@app/services/requirements.service';
import { UtilService } from '@app/services/util.service';
import { BusinessRowComponent } from '@app/vemo/business/business-row.component';

/** A business, and whether it was invited to answer a requirement. */
export type InvitableBusiness = BusinessDirectoryRow & { invited?: boolean };

/** A list row (`class="list"`) with a business that the owner of a requirement can invite to answer it. */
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
        <button class="btn soft slim" type="button" [attr.aria-label]="inviteLabel" (click)="invite()">
          {{ 'invite' | notTranslate }}
        </button>
      }
    </app-business-row>
  `,
})
export class InvitableBusinessComponent {
  readonly business = input.required<InvitableBusiness>();
  readonly requirementId = input.required<string>();
  readonly opened = output<void>();
  readonly inviteTapped = output<void>();
  readonly isInvited = linkedSignal(() => !!this.business().invited);

  private readonly requirements = inject(RequirementsService);
  private readonly util = inject(UtilService);

  get inviteLabel(): string {
    return `${translate('invite')} ${this.business().organization_id.organization_name || translate('business')}`;
  }

  /** Marks the business as invited before the response arrives, since the owner often invites many in a row. */
  async invite(): Promise<void> {
    const { _id, organization_id } = this.business();
    this.isInvited.set(true);
    this.inviteTapped.emit();
    try {
      const invitee = { invitee_profile_id: _id, invitee_org_id: organization_id._id };
      await new PendingRequest().send(this.requirements.getInviteUser({ requirement_id: this.requirementId(), ...invitee }));
    } catch (failure) {
      this.isInvited.set(false);
      void this.util.presentToast(`${this.inviteLabel}: ${tapMessage(failure)}`);
    }
  }
}
