import { Component, signal } from '@angular/core';
import type { LoanProduct } from '@app/records/credit';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { ProgrammeChoice } from '../loans/programme-choice';

/** Compares the loan types. The user selects one, then confirms. */
@Component({
  selector: 'app-available-program-list',
  imports: [BaseModule, ListFrameComponent, SheetComponent],
  template: `
    @let chosen = selectedLoanProduct();
    <app-sheet [title]="'ways-to-borrow' | notTranslate" (closed)="dismiss()">
      <app-list-frame [list]="products" icon="cash-outline" [emptyTitle]="'loan-not-offered' | notTranslate">
        <div class="list" role="radiogroup" [attr.aria-label]="'ways-to-borrow' | notTranslate">
          @for (product of products.rows(); track product.id) {
            <button type="button" role="radio" [attr.aria-checked]="product === chosen" (click)="selectDiv(product)">
              <span class="grow">
                <b>{{ product.name | notTranslate }}</b>
                <small>{{ textOf(product) }}</small>
              </span>
            </button>
          }
        </div>
        <button class="link" type="button" (click)="getshowPaySureProgram()">{{ 'guarantee-orders-instead' | notTranslate }}</button>
      </app-list-frame>
      <app-act>
        <button class="btn" type="button" [disabled]="!chosen" (click)="navigateLoan(chosen!)">
          {{ 'see-what-it-costs' | notTranslate }}
        </button>
      </app-act>
    </app-sheet>
  `,
})
export class AvailableProgramListPage extends ProgrammeChoice {
  protected readonly name = 'Loan Dashboard Page';
  readonly selectedLoanProduct = signal<LoanProduct | undefined>(undefined);

  selectDiv(product: LoanProduct): void {
    this.selectedLoanProduct.set(product);
  }
}
