import { Directive, signal } from '@angular/core';
import { PickerPage } from '@app/common/picker-page';
import { toggled } from '@app/core/choice';
import { BAR } from '@app/device/status-bar';

/** What the pickers for the particulars of a business share. They open over pages of the way to the next tier. */
@Directive()
export abstract class AttributePicker<T extends { _id: string }> extends PickerPage {
  /** In the order in which they were tapped. */
  protected readonly chosen = signal<T[]>([]);
  private readonly isApplied = signal(false);

  get ap_btn(): boolean {
    return this.isApplied() || !this.chosen().length;
  }

  ionViewWillLeave(): void {
    this.util.getStatusBar(BAR.silver);
    this.util.getStatusBartext();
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
