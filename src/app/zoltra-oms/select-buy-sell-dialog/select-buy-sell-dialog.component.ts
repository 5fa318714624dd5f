import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { PipeModule } from '@app/pipe.module';
import { routingURL } from '@app/services/routing-navigation.modal';
import { DialogComponent } from '@app/ui/dialog.component';

/** Explains that buying and selling start on the home page, and opens it. Nothing in the app opens this dialog. */
@Component({
  selector: 'app-select-buy-sell-dialog',
  imports: [DialogComponent, PipeModule],
  template: `<app-dialog [title]="'buy-or-sell' | notTranslate">
    {{ 'buy-or-sell-text' | notTranslate }}
    <button class="btn" type="button" (click)="popupClose()">{{ 'go-to-home' | notTranslate }}</button>
  </app-dialog>`,
})
export class SelectBuySellDialogComponent {
  private readonly nav = inject(NavController);

  popupClose(): void {
    void this.nav.navigateForward(`/${routingURL.HomePage}`);
  }
}
