import { inject, Injectable, Injector } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import type { MatDialogConfig } from '@angular/material/dialog';
import { type DialogKey, DIALOGS, type ModalKey, MODALS } from './modals';

/** "page" fills the screen, "sheet" leaves the page visible above it, "picker" is a sheet almost to the top. */
export type ModalLook = 'page' | 'sheet' | 'picker';

/** The one way to open something over a page. */
@Injectable({ providedIn: 'root' })
export class Overlays {
  private readonly modals = inject(ModalController);
  private readonly injector = inject(Injector);
  private readonly opening = new Set<string>();

  /**
   * Opens a modal and answers what it closed with; nothing when it was closed without a choice.
   * A second tap while the first still opens does nothing.
   */
  async modal<R>(key: ModalKey, inputs: Record<string, unknown> = {}, look: ModalLook = 'page'): Promise<R | undefined> {
    if (this.opening.has(key)) return undefined;
    this.opening.add(key);
    try {
      const modal = await this.modals.create({
        component: await MODALS[key](),
        componentProps: inputs,
        cssClass: `zg-${look}`,
        // A dialog or a picker opened from the modal must get the keyboard.
        focusTrap: false,
        ...(look === 'sheet' ? { breakpoints: [0, 1], initialBreakpoint: 1, handle: false } : {}),
      });
      await modal.present();
      this.opening.delete(key);
      return (await modal.onDidDismiss<R>()).data;
    } finally {
      this.opening.delete(key);
    }
  }

  /** Closes the modal on top, handing this back to whoever opened it. */
  async close(result?: unknown): Promise<void> {
    if (await this.modals.getTop()) await this.modals.dismiss(result);
  }

  async dialog<R>(key: DialogKey, data?: unknown, config: MatDialogConfig = {}): Promise<R | undefined> {
    if (this.opening.has(key)) return undefined;
    this.opening.add(key);
    try {
      const [{ MatDialog }, component] = await Promise.all([import('@angular/material/dialog'), DIALOGS[key]()]);
      const dialog = this.injector.get(MatDialog).open(component, { width: '500px', maxWidth: 'calc(100vw - 32px)', data, ...config });
      this.opening.delete(key);
      return await new Promise<R | undefined>(done => dialog.afterClosed().subscribe(r => done(r as R | undefined)));
    } finally {
      this.opening.delete(key);
    }
  }
}
