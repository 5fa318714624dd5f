import { Directive, signal } from '@angular/core';
import { PopupPage } from '@app/common/popup-page';
import { toggled } from '@app/core/choice';

/** The base of the pickers for the details of a business. */
@Directive()
export abstract class AttributePicker<T extends { _id: string }> extends PopupPage {
  /** The selected entries, in the order of the taps. */
  protected readonly chosen = signal<T[]>([]);
  private readonly isApplied = signal(false);

  /** Whether the button "Apply" is disabled. */
  get ap_btn(): boolean {
    return this.isApplied() || !this.chosen().length;
  }

  protected toggle(row: T): void {
    this.chosen.update(chosen => toggled(chosen, row));
  }
  protected apply(): void {
    if (this.ap_btn) return;
    this.isApplied.set(true);
    void this.overlays.close(this.chosen());
  }

  dismiss(): void {
    void this.overlays.close();
  }
}
