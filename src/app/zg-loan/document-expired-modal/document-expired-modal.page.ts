import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';

/** Tells a borrower on the home page that the lender needs documents or their consent again, and opens the list of what is missing. */
@Component({
  selector: 'app-document-expired-modal',
  imports: [BaseModule, SheetComponent],
  templateUrl: './document-expired-modal.page.html',
})
export class DocumentExpiredModalPage {
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);

  async navigateToCompleteList(): Promise<void> {
    await this.overlays.close();
    await this.nav.navigateForward(`/${routingURL.LoanDocumentCompleteList}`);
  }
  closeBottomSheet(): void {
    void this.overlays.close();
  }
}
