import { Component, inject } from '@angular/core';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { PopupPage } from '@app/common/popup-page';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';
import { TextComponent } from '@app/ui/text.component';

/** The disclaimer of a business page: what the platform vouches for and what it doesn't. */
@Component({
  selector: 'app-disclaimer-model-sheet',
  imports: [BaseModule, SheetComponent, TextComponent],
  template: `<app-sheet [title]="discliamer.value()?.title ?? 'disclaimer' | notTranslate" (closed)="dismiss()">
    @if (discliamer.value(); as disclaimer) {
      <app-text [hosted]="disclaimer.text | notTranslate" />
    } @else {
      <app-awaited [record]="discliamer"><app-skeleton kind="text" [count]="4" /></app-awaited>
    }
  </app-sheet>`,
})
export class DisclaimerModelSheetPage extends PopupPage {
  private readonly voriz = inject(VorizApiService);

  readonly get_discliamer = () => this.voriz.getDiscliamer({ type: 'disclaimer' }).pipe(map(({ value }) => value));
  readonly discliamer = new LoadedRecord(this.get_discliamer);

  dismiss(): void {
    void this.overlays.close();
  }
}
