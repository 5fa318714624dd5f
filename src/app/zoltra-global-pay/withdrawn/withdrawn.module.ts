import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { FormsModule, ReactiveFormsModule } from '@angular/forms';
import { AmountFieldComponent } from '@app/ui/amount-field.component';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { WalletFrameComponent } from '@app/zoltra-global-pay/wallet-frame.component';
import { WithdrawnPage } from './withdrawn.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: WithdrawnPage }])], exports: [RouterModule] })
export class WithdrawnPageRoutingModule {}

@NgModule({
  declarations: [WithdrawnPage],
  imports: [
    AmountFieldComponent,
    BaseModule,
    FieldComponent,
    MoneyComponent,
    OutcomeComponent,
    FormsModule,
    ReactiveFormsModule,
    WalletFrameComponent,
    WithdrawnPageRoutingModule,
  ],
})
export class WithdrawnPageModule {}
