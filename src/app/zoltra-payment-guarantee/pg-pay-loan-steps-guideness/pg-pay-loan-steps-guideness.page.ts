import { Component, inject, type OnInit, signal } from '@angular/core';
import { PagePatience } from '@app/core/patience';
import { Failure } from '@app/core/server-message';
import type { Guide } from '@app/records/hosted';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { SlidesComponent } from '@app/ui/slides.component';

/** How a loan under the credit line is repaid, step by step. */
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
      @if (paymentGuaranteeLoan(); as guide) {
        <app-slides [count]="guide.steps?.length ?? 0">
          @for (step of guide.steps; track $index) {
            <article>
              <p class="dim">{{ $index + 1 }} / {{ guide.steps?.length }}</p>
              <h1>{{ step.title | notTranslate }}</h1>
              <p>{{ step.text | notTranslate }}</p>
            </article>
          }
        </app-slides>
      } @else if (error()) {
        <app-error [error]="error()" (retry)="getLoanSteps()" />
      } @else {
        <app-skeleton class="sec" kind="text" [count]="6" />
      }
    </ion-content>
  `,
})
export class PgPayLoanStepsGuidenessPage implements OnInit {
  private readonly voriz = inject(VorizApiService);
  private readonly waiting = new PagePatience();
  readonly paymentGuaranteeLoan = signal<Guide | undefined>(undefined);
  readonly error = signal<unknown>(undefined);

  ngOnInit(): void {
    void this.getLoanSteps();
  }
  async getLoanSteps(): Promise<void> {
    this.error.set(undefined);
    try {
      const said = await this.waiting.answer(this.voriz.vorizZoltraService<Guide>({ type: 'Payment_Guarantee_Loan_popup' }));
      if (said && !said.value?.steps?.length) throw new Failure(404);
      this.paymentGuaranteeLoan.set(said?.value);
    } catch (error) {
      this.error.set(error);
    }
  }
}
