import { Component, inject } from '@angular/core';
import { map } from 'rxjs';
import { Loaded } from '@app/core/loaded';
import { PickerPage } from '@app/common/picker-page';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';
import { TextComponent } from '@app/ui/text.component';

/** What the platform stands for on a business page, and what it doesn't. */
@Component({
  selector: 'app-disclaimer-model-sheet',
  imports: [BaseModule, SheetComponent, TextComponent],
  template: `<app-sheet [title]="discliamer.value()?.title ?? 'disclaimer' | notTranslate" (closed)="dismiss()">
    @if (discliamer.value(); as disclaimer) {
      <app-text [hosted]="disclaimer.text | notTranslate" />
    } @else {
      <app-awaited [of]="discliamer"><app-skeleton kind="text" [count]="4" /></app-awaited>
    }
  </app-sheet>`,
})
export class DisclaimerModelSheetPage extends PickerPage {
  private readonly voriz = inject(VorizApiService);

  readonly get_discliamer = () => this.voriz.getDiscliamer({ type: 'disclaimer' }).pipe(map(({ value }) => value));
  readonly discliamer = new Loaded(this.get_discliamer);

  dismiss(): void {
    void this.overlays.close();
  }
}
