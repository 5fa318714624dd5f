import { Component, input } from '@angular/core';
import { PopupPage } from '@app/common/popup-page';
import { BaseModule } from '@app/ui/base.module';
import type { Fact } from '@app/ui/facts.component';
import { FactsComponent } from '@app/ui/facts.component';
import { SheetComponent } from '@app/ui/sheet.component';

/** Facts about a business besides its own description. */
@Component({
  selector: 'app-business-insights-model',
  imports: [BaseModule, FactsComponent, SheetComponent],
  template: `<app-sheet [title]="'business-insights' | notTranslate" (closed)="dismiss()"><app-facts [facts]="insights()" /></app-sheet>`,
})
export class BusinessInsightsModelPage extends PopupPage {
  readonly insights = input<Fact[]>([]);

  dismiss(): void {
    void this.overlays.close();
  }
}
