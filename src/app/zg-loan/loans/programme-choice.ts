import { Directive, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import type { LoanProduct } from '@app/records/credit';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { LoansService } from '@app/services/loans.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { storeProgrammeId, mainProgramme } from './programmes';

/** The share of the credit line and the longest duration of a loan type, if known, in one line. A share of 0 means all of the line. */
export const productText = ({ additionalInfo, maxDurationInDays: count }: LoanProduct): string =>
  [translate('share-of-limit', { share: additionalInfo?.programMaxCapInPercentage || 100 }), count && translate('count-days', { count })]
    .filter(Boolean)
    .join(', ');

/** The base class of the sheets in which the user selects the type of a new loan. */
@Directive()
export abstract class ProgrammeChoice {
  private readonly loans = inject(LoansService);
  protected readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);

  /** The sheet's name in event reports. */
  protected abstract readonly name: string;
  readonly textOf = productText;
  readonly products = new WholeList<LoanProduct>(() =>
    this.loans.getLoanProductList().pipe(
      map(families => {
        storeProgrammeId(families);
        return mainProgramme(families)?.products;
      }),
    ),
  );

  async navigateLoan(product: LoanProduct): Promise<void> {
    this._aws.triggerTraderEvent(TraderEventType.Zoltra_credit_confirm, { buttonName: 'Tap On Confirm', sourcePage: this.name });
    await this.overlays.close();
    await this.nav.navigateForward([`/${routingURL.LoanCalculatorDashboardPage}`, product.id]);
  }
  dismiss(): void {
    void this.overlays.close();
  }
  /** The payment guarantee is another way to use the same credit line. */
  async getshowPaySureProgram(): Promise<void> {
    await this.overlays.close();
    await this.nav.navigateForward(`/${routingURL.PgDashboardPage}`);
  }
}
