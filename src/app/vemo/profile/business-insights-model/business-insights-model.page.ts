import { Component, Input } from '@angular/core';
import { PickerPage } from '@app/common/picker-page';
import type { Fact } from '@app/ui/facts.component';

/** What is known of a business besides its own words. */
@Component({
  selector: 'app-business-insights-model',
  standalone: false,
  template: `<app-sheet [title]="'business-insights' | notTranslate" (closed)="dismiss()"><app-facts [facts]="insights" /></app-sheet>`,
})
export class BusinessInsightsModelPage extends PickerPage {
  @Input() insights: Fact[] = [];

  dismiss(): void {
    void this.overlays.close();
  }
}
