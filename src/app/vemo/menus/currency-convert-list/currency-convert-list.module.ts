import { NgModule } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { RouterModule } from '@angular/router';
import { AmountFieldComponent } from '@app/ui/amount-field.component';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { FlagComponent } from '@app/ui/flag.component';
import { MoneyComponent } from '@app/ui/money.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { CurrencyConvertListPage } from './currency-convert-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: CurrencyConvertListPage }])], exports: [RouterModule] })
export class CurrencyConvertListPageRoutingModule {}

@NgModule({
  declarations: [CurrencyConvertListPage],
  imports: [
    AmountFieldComponent,
    BaseModule,
    FieldComponent,
    FlagComponent,
    FormsModule,
    MoneyComponent,
    SearchFieldComponent,
    CurrencyConvertListPageRoutingModule,
  ],
})
export class CurrencyConvertListPageModule {}
