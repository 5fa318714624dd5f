import { Component, inject, type OnDestroy, type OnInit, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { forkJoin, Subscription } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import type { FormField } from '@app/records/services';
import type { ConfiguredAccount } from '@app/records/wallet';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { LoansService } from '@app/services/loans.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import type { CopyValue } from '@app/ui/copy-list.component';
import type { Download } from '@app/ui/downloads.component';
import { isLines, labelOf, storedValue } from '../international-add-bank-account/configured-fields';
import { BaseModule } from '@app/ui/base.module';
import { CopyListComponent } from '@app/ui/copy-list.component';
import { DownloadsComponent } from '@app/ui/downloads.component';

/** A bank account of the business as it was saved, with its documents. */
@Component({
  selector: 'app-your-bank-account-detail',
  imports: [BaseModule, CopyListComponent, DownloadsComponent],
  template: `
    <app-head [title]="bankDetail()?.bankName || ('bank-account' | notTranslate)" [home]="account" />
    <ion-content>
      @if (bankDetail()) {
        @if (error()) {
          <p class="sec hint bad" role="alert">{{ 'did-not-load' | notTranslate }}</p>
        }
        <section class="sec"><app-copy-list [values]="values()" /></section>
        @if (lines().length) {
          <section class="sec"><app-copy-list [values]="lines()" /></section>
        }
        @if (files().length) {
          <section class="sec">
            <h2>{{ 'documents' | notTranslate }}</h2>
            <app-downloads [files]="files()" (tapped)="report('Download')" />
          </section>
        }
      } @else if (error(); as error) {
        <app-error [error]="error" [list]="account" (retry)="getBankAccountDetail()" />
      } @else {
        <app-skeleton class="sec" [count]="5" />
      }
    </ion-content>
    @if (bankDetail() && updateBankAcccount()) {
      <app-act>
        <button class="btn line" type="button" (click)="editBankAccount()">{{ 'change' | notTranslate }}</button>
      </app-act>
    }
  `,
})
export class YourBankAccountDetailPage implements OnInit, OnDestroy {
  private readonly pay = inject(ZoltraPayService);
  private readonly loans = inject(LoansService);
  private readonly overlays = inject(Overlays);
  private readonly _aws = inject(AwsEventService);
  private readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  private readonly watch = new Subscription();

  readonly account = routingURL.MenuPage;
  readonly bankDetail = signal<ConfiguredAccount | undefined>(undefined);
  /** The platform lets accounts be changed. */
  readonly updateBankAcccount = signal(false);
  readonly values = signal<CopyValue[]>([]);
  readonly lines = signal<CopyValue[]>([]);
  readonly files = signal<Download[]>([]);
  readonly error = signal<unknown>(undefined);

  ngOnInit(): void {
    this.getBankAccountDetail();
    this.watch.add(
      this.loans.getTradeFinanceSystemConfig<boolean>('bank-update').subscribe({
        next: ({ configValue }) => this.updateBankAcccount.set(!!configValue[0]?.fieldValue[0]),
        error: () => undefined,
      }),
    );
  }
  ngOnDestroy(): void {
    this.watch.unsubscribe();
  }

  getBankAccountDetail(): void {
    this.error.set(undefined);
    // The fields of its form say what each value is.
    this.watch.add(
      forkJoin([this.pay.getBankDetail(this.id), this.pay.getfieldConfiguration('bank-account-add')]).subscribe({
        next: ([account, [definition]]) => this.show(account, definition?.field_config ?? []),
        error: (failure: unknown) => this.error.set(failure),
      }),
    );
  }
  private show(account: ConfiguredAccount, fields: FormField[]): void {
    const values = fields
      .filter(field => !isLines(field))
      .map(field => ({ label: labelOf(field), value: String(storedValue(field, account) ?? '') }));
    this.values.set(values);
    if (!values.some(({ value }) => value)) return void this.error.set({ status: 200 });
    this.bankDetail.set(account);
    this.lines.set((account.additionalInfo?.lineItems ?? []).map(({ name, value }) => ({ label: name, value })));
    this.files.set((account.documents ?? []).map(({ mediaId }) => ({ name: mediaId.file_name, address: mediaId.media_url })));
  }

  async editBankAccount(): Promise<void> {
    this.report('Edit');
    await this.overlays.modal('InternationalAddBankAccountPage', { updateId: this.bankDetail() });
    this.getBankAccountDetail();
  }
  report(buttonName: 'Download' | 'Edit'): void {
    this._aws.triggerTraderEvent(TraderEventType.User_profile_actions, { sourcePage: 'Bank Account Detail Page', buttonName });
  }
}
