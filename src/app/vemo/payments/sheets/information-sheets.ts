import { Component, Directive, inject } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { SheetComponent } from '@app/ui/sheet.component';

@Directive()
abstract class InformationSheet {
  private readonly overlays = inject(Overlays);
  closeBottomSheet(): void {
    void this.overlays.close();
  }
}

/** Explains what is listed as payable, and when it disappears. */
@Component({
  selector: 'app-payables-bottom-sheet',
  imports: [NotTranslatePipe, SheetComponent],
  styles: 'p + p { margin-top: 12px; }',
  template: `<app-sheet [title]="'about-payables' | notTranslate" (closed)="closeBottomSheet()">
    <p>{{ 'about-payables-text' | notTranslate }}</p>
    <p>{{ 'about-payables-confirming' | notTranslate }}</p>
  </app-sheet>`,
})
export class PayablesBottomSheetPage extends InformationSheet {}

/** Explains what happens to payments that aren't assigned to an invoice. */
@Component({
  selector: 'app-unused-amounts-bottom-sheet',
  imports: [NotTranslatePipe, SheetComponent],
  styles: 'p ~ p { margin-top: 12px; }',
  template: `<app-sheet [title]="'about-unused' | notTranslate" (closed)="closeBottomSheet()">
    <p>{{ 'about-unused-text' | notTranslate }}</p>
    <p>{{ 'about-unused-back' | notTranslate }}</p>
  </app-sheet>`,
})
export class UnusedAmountsBottomSheetPage extends InformationSheet {}
