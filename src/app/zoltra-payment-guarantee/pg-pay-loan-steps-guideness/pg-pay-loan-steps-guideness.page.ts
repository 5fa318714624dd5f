import { Component, inject } from '@angular/core';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import type { Guide } from '@app/records/hosted';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { SlidesComponent } from '@app/ui/slides.component';

/** Explains step by step how to repay a loan of the credit line. */
@Component({
  selector: 'app-pg-pay-loan-steps-guideness',
  imports: [BaseModule, SlidesComponent],
  styles: `
    article {
      flex: 0 0 100%;
      scroll-snap-align: start;
      height: 500px;
      padding: 24px 16px;
      overflow-y: auto;
    }
    @media (max-height: 740px) {
      article {
        height: 400px;
      }
    }
  `,
  template: `
    <app-head [title]="'how-to-repay' | notTranslate" />
    <ion-content>
      @if (paymentGuaranteeLoan.value(); as steps) {
        <app-slides [count]="steps.length">
          @for (step of steps; track $index) {
            <article>
              <p class="dim">{{ $index + 1 }} / {{ steps.length }}</p>
              <h1>{{ step.title | notTranslate }}</h1>
              <p>{{ step.text | notTranslate }}</p>
            </article>
          }
        </app-slides>
      } @else {
        <app-awaited [record]="paymentGuaranteeLoan"><app-skeleton class="sec" kind="text" [count]="6" /></app-awaited>
      }
    </ion-content>
  `,
})
export class PgPayLoanStepsGuidenessPage {
  private readonly voriz = inject(VorizApiService);
  readonly getLoanSteps = () =>
    this.voriz
      .vorizZoltraService<Guide>({ type: 'Payment_Guarantee_Loan_popup' })
      .pipe(map(({ value }) => (value?.steps?.length ? value.steps : undefined)));
  readonly paymentGuaranteeLoan = new LoadedRecord(this.getLoanSteps);
}
