import { NgModule } from '@angular/core';
import { PipeModule } from '@app/pipe.module';
import { CardStripComponent } from '@app/ui/card-strip.component';
import { MoneyComponent } from '@app/ui/money.component';
import { StatusComponent } from '@app/ui/status.component';
import { LoanInfoCardComponent } from './loan-info-card.component';

@NgModule({
  declarations: [LoanInfoCardComponent],
  exports: [LoanInfoCardComponent],
  imports: [CardStripComponent, MoneyComponent, PipeModule, StatusComponent],
})
export class LoanInfoCardModule {}
