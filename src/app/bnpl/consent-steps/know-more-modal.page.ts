import { Component, computed, inject, input } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { BaseModule } from '@app/ui/base.module';
import { type chargesOf, penaltyOf, penaltyText } from '../consent';

/** Explains the cost of a late repayment. */
@Component({
  selector: 'app-know-more-modal',
  imports: [BaseModule],
  styles: `
    .sheet {
      align-items: center;
      padding: 16px 16px 32px;
      text-align: center;
    }
    .ib {
      margin: 0 0 8px;
      border: 1px solid var(--zg-line-field);
      border-radius: 50%;
    }
    .rate {
      margin: 12px 0;
      font: var(--zg-t-xl);
    }
  `,
  template: `<div class="sheet">
    <button class="ib" type="button" [attr.aria-label]="'Close' | notTranslate" (click)="dismiss()">
      <ion-icon name="close-outline" aria-hidden="true" />
    </button>
    <h1>{{ 'if-you-pay-late' | notTranslate }}</h1>
    @if (penaltyChargeData(); as penalty) {
      <p class="rate">{{ textOf(penalty) }}</p>
      <p>{{ 'overdue-penalty-text' | notTranslate }}</p>
    } @else {
      <p>{{ 'no-overdue-penalty-text' | notTranslate }}</p>
    }
  </div>`,
})
export class KnowMoreModalPage {
  private readonly overlays = inject(Overlays);
  readonly contractId = input('');
  readonly chargesData = input<ReturnType<typeof chargesOf>>([]);
  readonly penaltyChargeData = computed(() => penaltyOf(this.chargesData()));
  readonly textOf = penaltyText;

  dismiss(): void {
    void this.overlays.close();
  }
}
