import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Dialog } from '@app/core/dialog';
import { PipeModule } from '@app/pipe.module';
import { routingURL } from '@app/services/routing-navigation.modal';
import { DialogComponent } from '@app/ui/dialog.component';

/** Says that the balance is too low for a payment, and offers to add money. */
@Component({
  selector: 'app-insufficient-money-dialog',
  imports: [DialogComponent, PipeModule],
  template: `<app-dialog [title]="'not-enough-money' | notTranslate">
    {{ 'not-enough-money-text' | notTranslate }}
    <button class="btn line" type="button" (click)="dialog.close()">{{ 'not-now' | notTranslate }}</button>
    <button class="btn" type="button" (click)="navigateToAddMoney()">{{ 'add-money' | notTranslate }}</button>
  </app-dialog>`,
})
export class InsufficientMoneyDialogPage {
  readonly dialog = new Dialog();
  private readonly nav = inject(NavController);

  navigateToAddMoney(): void {
    this.dialog.close();
    void this.nav.navigateForward(`/${routingURL.YourWalletPage}`);
  }
}
