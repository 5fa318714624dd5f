import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { forkJoin, map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { Failure } from '@app/core/server-message';
import type { FormField } from '@app/records/services';
import type { ConfiguredAccount } from '@app/records/wallet';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { LoansService } from '@app/services/loans.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import type { CopyValue } from '@app/ui/copy-list.component';
import type { Download } from '@app/ui/downloads.component';
import { hasLineItems, labelOf, storedValue } from '../international-add-bank-account/configured-fields';
import { BaseModule } from '@app/ui/base.module';
import { CopyListComponent } from '@app/ui/copy-list.component';
import { DownloadsComponent } from '@app/ui/downloads.component';

function valuesOf(account: ConfiguredAccount, fields: FormField[]): CopyValue[] {
  const values = fields
    .filter(field => !hasLineItems(field))
    .map(field => ({ label: labelOf(field), value: String(storedValue(field, account) ?? '') }));
  if (!values.some(({ value }) => value)) throw new Failure(500);
  return values;
}

/** A bank account of the business as it was saved, with its documents. */
@Component({
  selector: 'app-your-bank-account-detail',
  imports: [BaseModule, CopyListComponent, DownloadsComponent],
  template: `
    <app-head [title]="bankDetail.value()?.bankName || ('bank-account' | notTranslate)" [fallbackPage]="menuPage" />
    <ion-content>
      @if (bankDetail.value(); as account) {
        <section class="sec"><app-copy-list [values]="account.values" /></section>
        @if (lines().length) {
          <section class="sec"><app-copy-list [values]="lines()" /></section>
        }
        @if (files().length) {
          <section class="sec">
            <h2>{{ 'documents' | notTranslate }}</h2>
            <app-downloads [files]="files()" (tapped)="report('Download')" />
          </section>
        }
      } @else {
        <app-awaited [record]="bankDetail" [listPage]="menuPage" />
      }
    </ion-content>
    @if (bankDetail.value() && updateBankAcccount()) {
      <app-act>
        <button class="btn line" type="button" (click)="editBankAccount()">{{ 'change' | notTranslate }}</button>
      </app-act>
    }
  `,
})
export class YourBankAccountDetailPage {
  private readonly pay = inject(ZoltraPayService);
  private readonly loans = inject(LoansService);
  private readonly overlays = inject(Overlays);
  private readonly _aws = inject(AwsEventService);
  private readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';

  readonly menuPage = routingURL.MenuPage;
  /** The field definitions of the form supply the labels of the values. */
  readonly getBankAccountDetail = () =>
    forkJoin([this.pay.getBankDetail(this.id), this.pay.getfieldConfiguration('bank-account-add')]).pipe(
      map(([account, [definition]]) => ({ ...account, values: valuesOf(account, definition?.field_config ?? []) })),
    );
  readonly bankDetail = new LoadedRecord(this.getBankAccountDetail);
  private readonly updateSetting = new LoadedRecord(() => this.loans.getTradeFinanceSystemConfig<boolean>('bank-update'));
  /** Whether the platform allows editing bank accounts. */
  readonly updateBankAcccount = computed(() => !!this.updateSetting.value()?.configValue[0]?.fieldValue[0]);
  readonly lines = computed((): CopyValue[] =>
    (this.bankDetail.value()?.additionalInfo?.lineItems ?? []).map(({ name, value }) => ({ label: name, value })),
  );
  readonly files = computed((): Download[] =>
    (this.bankDetail.value()?.documents ?? []).map(({ mediaId }) => ({ name: mediaId.file_name, address: mediaId.media_url })),
  );

  async editBankAccount(): Promise<void> {
    this.report('Edit');
    await this.overlays.modal('InternationalAddBankAccountPage', { updateId: this.bankDetail.value() });
    this.bankDetail.reload();
  }
  report(buttonName: 'Download' | 'Edit'): void {
    this._aws.triggerTraderEvent(TraderEventType.User_profile_actions, { sourcePage: 'Bank Account Detail Page', buttonName });
  }
}
