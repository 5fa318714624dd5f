import { Component, inject, signal } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import { Sending } from '@app/core/sending';
import { tapMessage } from '@app/core/server-message';
import { PipeModule } from '@app/pipe.module';
import type { ConsentStatus } from '@app/records/app';
import { OrdersService } from '@app/services/orders.service';
import { Terms } from '@app/services/terms.service';
import { BusyComponent } from '@app/ui/busy.component';
import { DialogComponent } from '@app/ui/dialog.component';

/** Asks the user to accept a new version of the terms. The caller must set `disableClose`, so that it can't be dismissed. */
@Component({
  selector: 'app-accept-terms-dialog',
  imports: [BusyComponent, DialogComponent, PipeModule],
  template: `<app-dialog [title]="'terms-have-changed' | notTranslate">
    <p>{{ 'terms-have-changed-text' | notTranslate }}</p>
    <label class="check">
      <input type="checkbox" [disabled]="saving.isBusy()" (change)="checkboxClick($event)" />
      <span>
        {{ 'i-have-read-and-accept-the' | notTranslate }}
        <a href="" (click)="terms.open($event)">{{ 'terms-and-conditions' | notTranslate }}</a>
      </span>
    </label>
    <button class="btn" type="button" [appBusy]="saving.isBusy()" [disabled]="accept_dis_btn()" (click)="termsCondition()">
      {{ 'accept' | notTranslate }}
    </button>
  </app-dialog>`,
})
export class AcceptTermsDialogComponent {
  private readonly orders = inject(OrdersService);
  readonly terms = inject(Terms);
  private readonly dialog = new Dialog<{ termsConditionValue: ConsentStatus }>();
  readonly data = this.dialog.data;

  readonly accept_dis_btn = signal(true);
  readonly saving = new Sending({ messageFor: tapMessage });

  checkboxClick({ target }: Event): void {
    this.accept_dis_btn.set(!(target as HTMLInputElement).checked);
  }

  async termsCondition(): Promise<void> {
    const consent = {
      document_version: this.data.termsConditionValue.current_available_version,
      document_name: 'Terms and condition',
      approval_status: 'Approved',
    } as const;
    if ((await this.saving.send(this.orders.saveTermsCondition(consent))) !== undefined) this.dialog.close();
  }
}
