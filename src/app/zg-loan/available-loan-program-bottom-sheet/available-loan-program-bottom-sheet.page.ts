import { Component } from '@angular/core';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { ProgrammeChoice } from '../loans/programme-choice';

/** Selects the type of a new loan: a tap on one opens its form at once. */
@Component({
  selector: 'app-available-loan-program-bottom-sheet',
  imports: [BaseModule, ListFrameComponent, SheetComponent],
  template: `
    <app-sheet [title]="'when-do-you-need-the-money' | notTranslate" (closed)="dismiss()">
      <app-list-frame [list]="products" icon="cash-outline" [emptyTitle]="'loan-not-offered' | notTranslate">
        <div class="list">
          @for (product of products.rows(); track product.id) {
            <button type="button" (click)="navigateLoan(product)">
              <span class="grow">
                <b>{{ product.name | notTranslate }}</b>
                <small>{{ textOf(product) }}</small>
              </span>
              <ion-icon name="chevron-forward-outline" class="s go-i" aria-hidden="true" />
            </button>
          }
        </div>
      </app-list-frame>
    </app-sheet>
  `,
})
export class AvailableLoanProgramBottomSheetPage extends ProgrammeChoice {
  protected readonly name = 'Select Loan Program Page';
}
