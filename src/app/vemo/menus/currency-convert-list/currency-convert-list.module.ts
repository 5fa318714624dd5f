import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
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
  imports: [BaseModule, FieldComponent, FlagComponent, MoneyComponent, SearchFieldComponent, CurrencyConvertListPageRoutingModule],
})
export class CurrencyConvertListPageModule {}
