import { Component, inject } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { MoneyComponent } from '@app/ui/money.component';
import { RetryComponent } from '@app/ui/retry.component';
import { StatusComponent } from '@app/ui/status.component';
import { HomeMoney } from './home-money';

/** The money card: what the business has, what it has applied for, and what it may apply for. */
@Component({
  selector: 'app-home-money',
  imports: [IonIcon, MoneyComponent, NotTranslatePipe, RetryComponent, StatusComponent],
  host: { '[class.sec]': 'money.showCard()' },
  template: `
    @if (money.showCard()) {
      <div class="sec-h">
        <h2>{{ 'your-money' | notTranslate }}</h2>
        @if (money.hasFailed() && money.rows().length) {
          <button class="link" type="button" (click)="money.yourMoney()">{{ 'not-up-to-date' | notTranslate }}</button>
        } @else if (money.isBankAccountMissing()) {
          <button class="link" type="button" (click)="money.addBankAccount()">{{ 'add-bank-account' | notTranslate }}</button>
        }
      </div>
      @if (money.rows().length) {
        <div class="list">
          @for (row of money.rows(); track row.entry.name) {
            <button type="button" (click)="money.navigateToVirtualAccount(row)">
              <span class="with-sum">
                <span>
                  <b>{{ row.title | notTranslate }}</b>
                  @if (row.status) {
                    <app-status [tone]="row.tone">{{ row.status | notTranslate }}</app-status>
                  } @else if (row.text) {
                    <small>{{ row.text | notTranslate }}</small>
                  }
                </span>
                @if (row.amount !== undefined) {
                  <app-money [amount]="row.amount" [currency]="row.currency" [short]="row.isLimit" />
                } @else if (!row.status) {
                  <span class="link">{{ 'apply-now' | notTranslate }}</span>
                }
              </span>
              <ion-icon name="chevron-forward-outline" class="s go-i" aria-hidden="true" />
            </button>
          }
        </div>
      } @else if (money.showMoneyLoader()) {
        <div class="list" aria-hidden="true">
          @for (_ of [1, 2, 3]; track $index) {
            <div>
              <span class="grow"><i class="sk" style="width: 32%"></i><i class="sk" style="width: 24%"></i></span>
              <i class="sk" style="width: 96px"></i>
            </div>
          }
        </div>
      } @else if (money.hasFailed()) {
        <app-retry [height]="194" (retry)="money.yourMoney()" />
      } @else {
        <p class="dim">{{ 'nothing-on-offer' | notTranslate }}</p>
      }
    }
  `,
  styles: `
    .list > * {
      min-height: 66px;
    }
    .with-sum > :first-child {
      flex-basis: auto;
      min-width: 5.5em;
    }
    .sk {
      margin: 5px 0;
    }
    app-money {
      font-size: 16px;
    }
  `,
})
export class HomeMoneyComponent {
  readonly money = inject(HomeMoney);
}
