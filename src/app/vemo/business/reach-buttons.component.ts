import { booleanAttribute, Component, input } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import type { BusinessDirectoryRow } from '@app/records/network';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import type { BusinessActions } from './business-actions';

/** The buttons in a list row that call a business or write an e-mail to it. */
@Component({
  selector: 'app-reach-buttons',
  imports: [IonIcon, NotTranslatePipe],
  styles: ':host { display: contents; }',
  template: `
    @let organization = business().organization_id;
    @if (organization.organization_phone_number) {
      <button class="ib" type="button" [attr.aria-label]="'call' | notTranslate" (click)="actions().dialPhone(business())">
        <ion-icon name="call-outline" aria-hidden="true" />
      </button>
    } @else if (hasSheet()) {
      <button
        class="ib"
        type="button"
        [attr.aria-label]="'contact-details' | notTranslate"
        (click)="actions().showContactDetails(business())"
      >
        <ion-icon name="call-outline" aria-hidden="true" />
      </button>
    }
    @if (organization.organization_email) {
      <button class="ib" type="button" [attr.aria-label]="'write-e-mail' | notTranslate" (click)="actions().emailEvent(business())">
        <ion-icon name="mail-outline" aria-hidden="true" />
      </button>
    }
  `,
})
export class ReachButtonsComponent {
  readonly business = input.required<BusinessDirectoryRow>();
  readonly actions = input.required<BusinessActions>();
  /** Without a known phone number, the call button opens the sheet with all contact details. */
  readonly hasSheet = input(false, { transform: booleanAttribute });
}
