import { Component, ElementRef, inject, input } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { map, tap } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { WholeList } from '@app/core/whole-list';
import { PipeModule } from '@app/pipe.module';
import type { Unit } from '@app/records/lists';
import type { FinanceItem } from '@app/records/market';
import { WebService } from '@app/services/web.service';
import { ActComponent } from '@app/ui/act.component';
import { AmountFieldComponent } from '@app/ui/amount-field.component';
import { BusyComponent } from '@app/ui/busy.component';
import { FieldComponent } from '@app/ui/field.component';
import { validateForm } from '@app/ui/first-error';
import { FORM_DIRECTIVES } from '@app/ui/forms';
import { SelectComponent } from '@app/ui/select.component';
import { SheetComponent } from '@app/ui/sheet.component';

export interface ProductQuantity {
  quantity: number;
  unit: Unit;
}

/** Asks how much of a product a lender should finance. Closes with a `ProductQuantity`, or with nothing if the user cancels. */
@Component({
  selector: 'app-get-product-details',
  imports: [
    ActComponent,
    AmountFieldComponent,
    BusyComponent,
    FieldComponent,
    FORM_DIRECTIVES,
    PipeModule,
    SelectComponent,
    SheetComponent,
  ],
  template: `<app-sheet [title]="product()?.item_name" (closed)="dismiss()">
    <form id="amount" [formGroup]="productDetailForm" (ngSubmit)="onSubmitForm()">
      <app-field [label]="'quantity' | notTranslate">
        <app-amount-field formControlName="quantity" [placeholder]="'Enter Quantity' | notTranslate" />
      </app-field>
      <app-field [label]="'unit' | notTranslate">
        <app-select formControlName="unit" placeholder="select unit" [list]="unitList" [name]="nameOf" />
      </app-field>
    </form>
    <app-act>
      <button class="btn" type="submit" form="amount" [appBusy]="unitList.state() === 'first'">{{ 'add-product' | notTranslate }}</button>
    </app-act>
  </app-sheet>`,
})
export class GetProductDetailsPage {
  private readonly web = inject(WebService);
  private readonly overlays = inject(Overlays);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly product = input<FinanceItem>();
  readonly unitList = new WholeList<Unit>(() =>
    this.web.getUnit({ skip: 0, limit: 50, type: 'drop-down', search: '' }).pipe(
      map(({ data }) => data),
      tap(units => {
        const usual = units.find(({ _id }) => _id === this.product()?.item_sales_info?.unit?._id);
        this.productDetailForm.patchValue({ unit: usual?._id ?? '' });
      }),
    ),
  );
  readonly nameOf = (unit: Unit): string => unit.unit_code;
  readonly productDetailForm = new FormGroup({
    quantity: new FormControl<number | null>(null, [Validators.required, Validators.min(1)]),
    unit: new FormControl('', Validators.required),
  });

  onSubmitForm(): void {
    if (!validateForm(this.productDetailForm, this.page)) return;
    const { quantity, unit: id } = this.productDetailForm.value;
    void this.overlays.close({ quantity, unit: this.unitList.rows().find(unit => unit._id === id) });
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
