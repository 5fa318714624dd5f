import { afterNextRender, EnvironmentInjector, inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { ModalController } from '@ionic/angular/modal-controller';
import type { MatDialog, MatDialogConfig, MatDialogRef } from '@angular/material/dialog';
import { Subject } from 'rxjs';
import { AppLife, BACK } from '@app/device/app-life';
import { StatusBar } from '@app/device/status-bar';
import type { Commitment } from '@app/ui/commitment.component';
import { loadPart, NotLoaded } from './app-files';
import { ignoreDoubleBack, ignoreDoubleTap, introduce, keepBehind, rememberFocus, watchFront } from './front';
import { turningBack } from './history-nav';
import { type DialogKey, DIALOGS, type ModalKey, MODALS } from './modals';
import { closeOneByBack, closeOneByEscape, isKitOnTop, openOverlays, topOverlay } from './overlay-order';
import { rememberPage } from './remember-page';
import { canStepBack } from './step-back';

/** "page" fills the screen, "sheet" is as high as its content, "picker" is a sheet almost to the top. */
export type ModalLook = 'page' | 'sheet' | 'picker';

type ModalOptions = Parameters<ModalController['create']>[0];
/** What an opener may want otherwise: no closing by a tap outside, other heights to drag a sheet to. */
type ModalMore = Partial<Pick<ModalOptions, 'backdropDismiss' | 'breakpoints' | 'initialBreakpoint' | 'canDismiss'>>;

/** What binds somebody is asked for with how much, with whom and on which terms. */
export interface Question extends Commitment {
  title: string;
  /** What follows from it. */
  text?: string;
  /** The verbs on the two buttons. Where there is nothing to decide the second one is missing. */
  yes: string;
  no?: string;
  /** Something is lost by it. */
  isLoss?: boolean;
}

/** From the tap until it is there. */
interface Opening {
  /** The user pressed the phone's back button meanwhile. */
  isUnwanted?: boolean;
}

/** The cross of a dialog, or its button that closes it and does nothing else. */
const WAY_OUT = '[data-way-out]';

/** Concerns the app, not the page beneath. */
const UPDATE: DialogKey = 'AppVersionUpdatePopupComponent';

const kit = () => import('./kit');

/** The one way to open something over a page. */
@Injectable({ providedIn: 'root' })
export class Overlays {
  private readonly modals = inject(ModalController);
  private readonly root = inject(EnvironmentInjector);
  private matDialog?: MatDialog;
  private readonly life = inject(AppLife);
  private readonly statusBar = inject(StatusBar);
  private readonly routes = inject(Router);
  private readonly opening = new Map<string, Opening>();
  private wanted = {};
  private readonly dialogs = new Map<MatDialogRef<unknown>, DialogKey>();
  /** Something could not be opened because its part of the app did not load. */
  readonly notLoaded = new Subject<void>();
  /** What lies over the page, from the tap that opens it until it is gone. */
  private readonly over = new Set<Promise<unknown>>();

  constructor() {
    closeOneByEscape();
    closeOneByBack(
      () => this.opening.size > 0 || canStepBack(),
      () => {
        this.drop();
        this.clear();
      },
    );
    ignoreDoubleBack();
    this.life.onBack(BACK.over, next => this.back(next));
    this.life.onBack(BACK.covered, next => this.backUnderToast(next));
    watchFront();
  }

  /**
   * Opens a modal and answers what it closed with; nothing when it was closed without a choice.
   * A second tap while the first still opens does nothing.
   */
  modal<R>(
    key: ModalKey,
    inputs: Record<string, unknown> = {},
    look: ModalLook = MODALS[key].look,
    more: ModalMore = {},
  ): Promise<R | undefined> {
    return this.hold(this.showModal(key, inputs, look, more));
  }
  private async showModal<R>(key: ModalKey, inputs: Record<string, unknown>, look: ModalLook, more: ModalMore): Promise<R | undefined> {
    const giveFocusBack = rememberFocus();
    const isHere = rememberPage();
    let restoreBar = (): void => undefined;
    const modal = await this.once(key, async opening => {
      const isLocked = more.backdropDismiss === false;
      const { wanted } = this;
      const component = await loadPart(MODALS[key].load);
      if (wanted !== this.wanted) throw new Error(`${key} came too late`);
      if (opening.isUnwanted && !isLocked) return undefined;
      const created = await this.modals.create({
        component,
        componentProps: inputs,
        cssClass: `zg-${look}`,
        // A dialog or a picker opened from the modal must get the keyboard.
        focusTrap: false,
        ...(look === 'page' ? {} : { breakpoints: isLocked ? [1] : [0, 1], initialBreakpoint: 1, handle: false }),
        ...more,
      });
      ignoreDoubleTap();
      restoreBar = this.statusBar.remember();
      this.statusBar.plain();
      await created.present();
      introduce(created);
      if (opening.isUnwanted && !isLocked) void created.dismiss();
      return created;
    });
    const closed = await modal?.onDidDismiss<R>();
    // The bar has the colour of the head below it, which is again the page's own.
    if (modal && isHere()) restoreBar();
    // A second tap may have taken the focus from the opener before Ionic looked for it.
    if (modal) giveFocusBack();
    return closed?.data;
  }

  /** The user has gone on: what is still being loaded for the page they left fails. True if there was something. */
  drop(): boolean {
    this.wanted = {};
    return this.opening.size > 0;
  }

  /** Closes the modal on top, handing this back to whoever opened it. */
  async close(result?: unknown): Promise<void> {
    if (await this.modals.getTop()) await this.modals.dismiss(result);
  }

  /** Opens a small dialog with injected data and answers what it closed with. */
  dialog<R>(key: DialogKey, data?: unknown, config: MatDialogConfig = {}): Promise<R | undefined> {
    return this.hold(this.showDialog(key, data, config));
  }
  private async showDialog<R>(key: DialogKey, data: unknown, config: MatDialogConfig): Promise<R | undefined> {
    const giveFocusBack = rememberFocus();
    const dialog = await this.once(key, async () => {
      const { wanted } = this;
      const [{ matDialog }, component] = await Promise.all([loadPart(kit), loadPart(DIALOGS[key])]);
      if (wanted !== this.wanted) throw new Error(`${key} came too late`);
      this.matDialog ??= matDialog(this.root);
      const look = { width: '500px', maxWidth: 'calc(100vw - 32px)', autoFocus: 'first-heading' };
      return this.matDialog.open<unknown, unknown, R>(component, { ...look, data, ...config });
    });
    if (!dialog) return undefined;
    ignoreDoubleTap();
    this.keepFront(dialog);
    this.dialogs.set(dialog, key);
    return new Promise(done =>
      dialog.afterClosed().subscribe(result => {
        this.dialogs.delete(dialog);
        giveFocusBack();
        done(result);
      }),
    );
  }

  private keepFront(dialog: MatDialogRef<unknown>): void {
    const box = () => document.getElementById(dialog.id);
    const introduce = () => {
      const heading = box()?.querySelector('h1, h2');
      if (heading) box()!.setAttribute('aria-labelledby', (heading.id ||= `${dialog.id}-name`));
      // A code is typed at once. Its heading is read out as the name of the dialog.
      const code = box()?.querySelector<HTMLElement>('[autocomplete="one-time-code"]');
      const type = () => code?.focus({ preventScroll: true });
      if (!document.activeElement?.matches('input')) type();
      // The kit may give the focus to the heading only after this.
      if (code) heading?.addEventListener('focus', type, { once: true });
      keepBehind();
    };
    dialog.afterOpened().subscribe(introduce);
    // Where nothing is animated it has opened before anybody could listen, and maybe before its heading was there.
    afterNextRender(introduce, { injector: this.root });
    dialog.beforeClosed().subscribe(() => {
      ignoreDoubleTap();
      const pane = box()?.closest('.cdk-overlay-pane');
      keepBehind(pane);
      dialog.afterClosed().subscribe(() => keepBehind(pane));
    });
  }

  /** Asks something that stops the work. Whatever isn't a clear yes is a no. */
  async ask(question: Question): Promise<boolean> {
    return (await this.dialog<boolean>('QuestionComponent', question)) === true;
  }
  /** What was asked has settled itself. */
  endQuestion(): void {
    for (const [dialog, key] of this.dialogs) if (key === 'QuestionComponent') dialog.close();
  }

  /** Closes what was opened over a page that is gone, as if without a choice. The call for an update stays. */
  clear(): void {
    for (const [dialog, key] of this.dialogs) if (key !== UPDATE) dialog.close();
    for (const overlay of openOverlays()) {
      // Nobody is asked whether to leave a page that is gone.
      overlay.canDismiss = true;
      void overlay.dismiss();
    }
  }

  /** Ends when nothing lies over the page any more. */
  async untilClear(): Promise<void> {
    while (this.over.size) await Promise.allSettled(this.over);
  }
  private hold<T>(open: Promise<T>): Promise<T> {
    this.over.add(open);
    const gone = () => this.over.delete(open);
    open.then(gone, gone);
    return open;
  }

  /**
   * The phone's back button closes the dialog on top, as Ionic does with its own. Where a tap outside closes nothing, it
   * takes the way out that the dialog shows; a modal of that kind is left by its own controls only. It reaches nothing
   * below what is just opening, or may not be closed.
   */
  private back(next: () => void): void {
    const opening = [...this.opening.values()].at(-1);
    if (opening) {
      opening.isUnwanted = true;
    } else if (isKitOnTop()) {
      const dialog = [...this.dialogs.keys()].at(-1);
      if (dialog?.disableClose) document.getElementById(dialog.id)?.querySelector<HTMLElement>(WAY_OUT)?.click();
      else dialog?.close();
    } else if (topOverlay()?.backdropDismiss !== false) {
      next();
    }
  }

  /** Ionic looks only at what lies on top. That may be a toast, which it doesn't close: it would leave the page beneath. */
  private backUnderToast(next: () => void): void {
    const overlay = topOverlay();
    if (overlay) void overlay.dismiss(undefined, 'backdrop');
    else next();
  }

  private async once<T>(key: string, open: (opening: Opening) => Promise<T>): Promise<T | undefined> {
    const turning = key === UPDATE ? undefined : turningBack(this.routes);
    if ((turning && (await turning)) || this.opening.has(key)) return undefined;
    const opening: Opening = {};
    this.opening.set(key, opening);
    try {
      return await open(opening);
    } catch (error) {
      if (!(error instanceof NotLoaded)) throw error;
      this.notLoaded.next();
      return undefined;
    } finally {
      this.opening.delete(key);
    }
  }
}
