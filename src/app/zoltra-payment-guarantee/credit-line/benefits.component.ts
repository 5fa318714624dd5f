import { Component, inject, input, signal } from '@angular/core';
import { forkJoin, map, type Observable } from 'rxjs';
import { storage } from '@app/core/storage';
import type { Slide } from '@app/records/hosted';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import type { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';

const SIDES = ['importer', 'exporter'] as const;
type Side = (typeof SIDES)[number];
type Benefits = Record<Side, Slide[]>;

export function readBenefits(voriz: VorizApiService): Observable<Benefits> {
  const slides = (type: string) => voriz.vorizZoltraService<Slide[]>({ type }).pipe(map(({ value }) => value));
  return forkJoin({ importer: slides('Payment_Guarantee_Importer'), exporter: slides('Payment_Guarantee_Exporter') });
}

/** The advantages of credit for buyers and sellers, a tab for each. The user's own side is open at first. */
@Component({
  selector: 'app-credit-benefits',
  imports: [BaseModule],
  styles: `
    :host:not(:last-child) section {
      border-bottom: var(--zg-hair);
    }
    p + h2 {
      margin-top: 16px;
    }
  `,
  template: `
    <div class="tabs" role="tablist">
      @for (side of sides; track side) {
        <button [appTab]="side === openSide()" (click)="buttonChange(side)">{{ 'for-' + side + 's' | notTranslate }}</button>
      }
    </div>
    <section class="sec">
      @for (slide of benefits()[openSide()]; track slide.slide_tittle) {
        <h2>{{ slide.slide_tittle | notTranslate }}</h2>
        <p>{{ slide.slide_text | notTranslate }}</p>
      }
    </section>
  `,
})
export class CreditBenefitsComponent {
  private readonly _aws = inject(AwsEventService);
  readonly benefits = input.required<Benefits>();
  readonly sides = SIDES;
  readonly openSide = signal<Side>(storage.record('sn-org-profile')?.trader_type === 'Importer' ? 'importer' : 'exporter');

  buttonChange(side: Side): void {
    this.openSide.set(side);
    this._aws.triggerTraderEvent(TraderEventType.PG_actions, {
      sourcePage: 'Payment Guarantee Landing Page',
      userAction: `Tap On ${side}`,
    });
  }
}
