import { Component, inject, type OnInit, signal } from '@angular/core';
import { PickerPage } from '@app/common/picker-page';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';
import { TextComponent } from '@app/ui/text.component';

/** What the platform stands for on a business page, and what it doesn't. */
@Component({
  selector: 'app-disclaimer-model-sheet',
  imports: [BaseModule, SheetComponent, TextComponent],
  template: `<app-sheet [title]="discliamer()?.value?.title ?? 'disclaimer' | notTranslate" (closed)="dismiss()">
    @if (discliamer(); as disclaimer) {
      <app-text [hosted]="disclaimer.value.text | notTranslate" />
    } @else if (error()) {
      <app-error [error]="error()" (retry)="get_discliamer()" />
    } @else {
      <app-skeleton kind="text" [count]="4" />
    }
  </app-sheet>`,
})
export class DisclaimerModelSheetPage extends PickerPage implements OnInit {
  private readonly voriz = inject(VorizApiService);

  readonly discliamer = signal<{ value: { title: string; text: string } } | undefined>(undefined);
  readonly error = signal<unknown>(undefined);

  ngOnInit(): void {
    this.get_discliamer();
  }
  get_discliamer(): void {
    this.error.set(undefined);
    this.voriz.getDiscliamer({ type: 'disclaimer' }).subscribe({
      next: answer => this.discliamer.set(answer),
      error: (failure: unknown) => this.error.set(failure),
    });
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
