import { Component, computed, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { fullDate } from '@app/core/dates';
import { LoadedRecord } from '@app/core/loaded-record';
import { amountText } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import { translate } from '@app/core/words';
import type { FinanceRequestDocument } from '@app/records/credit';
import { routingURL } from '@app/services/routing-navigation.modal';
import { WebService } from '@app/services/web.service';
import type { Fact } from '@app/ui/facts.component';
import { financeRequestStatus } from '../finance-request-status';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { MoneyComponent } from '@app/ui/money.component';
import { StatusComponent } from '@app/ui/status.component';

/** One finance request with its history. */
@Component({
  selector: 'app-loan-request-detail',
  imports: [BaseModule, FactsComponent, MoneyComponent, StatusComponent],
  templateUrl: './loan-request-detail.page.html',
  styles: '.sum { margin: 4px 0; font: var(--zg-t-xxl); }',
})
export class LoanRequestDetailPage {
  private readonly web = inject(WebService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';

  readonly listPage = routingURL.malaysiaRequestedLoanList;
  readonly translate = translate;
  readonly statusOf = financeRequestStatus;
  readonly dateOf = fullDate;
  readonly tabs = ['details', 'audit'] as const;
  readonly type = signal<'details' | 'audit'>('details');
  readonly getFinanceRequestDetails = () => this.web.getFinanceRequestDetail(this.id).pipe(map(({ data }) => data));
  readonly financeRequestDetail = new LoadedRecord(this.getFinanceRequestDetails);
  readonly auditData = new LoadedRecord(() => this.web.getFinanceRequestAudit(this.id).pipe(map(({ data }) => data)));

  readonly facts = computed((): Fact[] => {
    const { productsDetails, tradeType } = this.financeRequestDetail.value() ?? {};
    const line = productsDetails?.[0];
    return [
      { label: translate('product'), value: line?.itemName },
      { label: translate('quantity'), value: line && [amountText(line.quantity), line.unitName].filter(Boolean).join(' ') },
      { label: translate('does-it-cross-a-border'), value: translate(tradeType) },
    ];
  });
  open({ mediaUrl, fileName }: FinanceRequestDocument): void {
    void this.overlays.modal('PreviewFilePage', { file: { name: fileName, mediaURL: mediaUrl }, localFile: mediaUrl });
  }
  editRequest(): void {
    void this.nav.navigateForward(`/${routingURL.malaysiaRequestLoanForm}`, { queryParams: { id: this.id } });
  }
}
