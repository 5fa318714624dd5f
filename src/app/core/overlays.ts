import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { ModalController } from '@ionic/angular/modal-controller';
import { Subject } from 'rxjs';
import { AppLife, BACK_PRIORITY } from '@app/device/app-life';
import { Checkout } from '@app/device/checkout';
import { StatusBar } from '@app/device/status-bar';
import type { Commitment } from '@app/ui/commitment.component';
import { loadPart, NotLoaded } from './load-part';
import { ignoreDoubleBack, ignoreDoubleTap, announceModal, rememberFocus, keepInputOnTop } from './focus-and-taps';
import { pendingBack } from './history-nav';
import type { DialogKey, Modal, ModalArguments } from './modals';
import { closeTopOnBack, openOverlays, topOverlay } from './overlay-order';
import { rememberPage } from './remember-page';
import { canStepBack } from './step-back';

/** "page" fills the screen, "sheet" is as high as its content, "picker" is a sheet almost to the top, "dialog" a small box. */
export type ModalLook = 'page' | 'sheet' | 'picker' | 'dialog';

type ModalOptions = Parameters<ModalController['create']>[0];
/** What a caller can change: whether a tap outside closes the modal, or to which heights a sheet can be dragged. */
export type ModalOverrides = Partial<Pick<ModalOptions, 'backdropDismiss' | 'breakpoints' | 'initialBreakpoint' | 'canDismiss'>>;

/** A confirmation dialog. If the user commits to something, it also shows how much, to whom and on which terms. */
export interface Question extends Commitment {
  title: string;
  /** The consequences of a "yes". */
  text?: string;
  /** The labels of the two buttons. If there is nothing to decide, `no` is missing. */
  yes: string;
  no?: string;
  /** A "yes" discards something, such as unsaved input. */
  isDestructive?: boolean;
  /** Runs during the tap on "yes", because browsers open a new tab only then. */
  onYes?: () => void;
}

interface DialogOptions {
  /** A tap outside doesn't close the dialog. */
  disableClose?: boolean;
}

/** Finds a modal in the table of `modals.ts`, which isn't part of the first page. */
type FindModal = (table: typeof import('./modals')) => Modal;

/** A modal between the tap and the moment when it shows. */
interface Opening {
  /** The user pressed the phone's back button meanwhile, or the page beneath is gone. */
  isCancelled?: boolean;
}

/** The close button of a dialog, or another one that only closes it. */
const CLOSE_BUTTON = '[data-way-out]';

/** The update dialog concerns the app, not the page below, so it stays when that page closes. */
const UPDATE: DialogKey = 'AppVersionUpdatePopupComponent';
const QUESTION: DialogKey = 'QuestionComponent';

/** Opens all modals and dialogs. */
@Injectable({ providedIn: 'root' })
export class Overlays {
  private readonly modals = inject(ModalController);
  private readonly life = inject(AppLife);
  private readonly checkout = inject(Checkout);
  private readonly statusBar = inject(StatusBar);
  private readonly routes = inject(Router);
  private readonly opening = new Map<string, Opening>();
  /** Replaced by each `cancelOpening`. A modal that was requested before that no longer opens. */
  private openToken = {};
  /** Emits when a modal can't open because its part of the app didn't load. */
  readonly notLoaded = new Subject<void>();
  /** All modals and dialogs, from the tap that opens them until they are closed. */
  private readonly openModals = new Set<Promise<unknown>>();

  constructor() {
    closeTopOnBack(
      () => this.opening.size > 0 || canStepBack() || !!this.checkout.close,
      () => {
        this.checkout.close?.();
        this.cancelOpening();
        this.closeAll();
      },
    );
    ignoreDoubleBack();
    this.life.onBack(BACK_PRIORITY.overlay, next => this.back(next));
    this.life.onBack(BACK_PRIORITY.belowToast, next => this.backUnderToast(next));
    keepInputOnTop();
  }

  /**
   * Opens a modal and resolves to its result, or to undefined if it was closed without one. A second tap while the modal is
   * still opening does nothing.
   */
  modal<R>(...[key, inputs = {}, look, more = {}]: ModalArguments): Promise<R | undefined> {
    const find: FindModal = ({ MODALS }) => ({ ...MODALS[key], ...(look && { look }) });
    return this.trackUntilClosed(this.show(key, find, { componentProps: inputs, ...more }));
  }

  /** Opens a small dialog and resolves to its result. The dialog gets the data through `Dialog`. */
  dialog<R>(key: DialogKey, dialogData?: unknown, { disableClose = false }: DialogOptions = {}): Promise<R | undefined> {
    const find: FindModal = ({ DIALOGS }) => ({ load: DIALOGS[key], look: 'dialog' });
    return this.trackUntilClosed(this.show(key, find, { dialogData, backdropDismiss: !disableClose }));
  }

  private async show<R>(key: string, find: FindModal, more: Partial<ModalOptions> & { dialogData?: unknown }): Promise<R | undefined> {
    const giveFocusBack = rememberFocus();
    const isHere = rememberPage();
    let colourBelow = '';
    const modal = await this.openOnce(key, async opening => {
      const isLocked = more.backdropDismiss === false;
      const { openToken } = this;
      const { load, look } = find(await loadPart(() => import('./modals')));
      const component = await loadPart(load);
      if (openToken !== this.openToken) throw new Error(`${key} came too late`);
      if (opening.isCancelled && !isLocked) return undefined;
      const isSheet = look === 'sheet' || look === 'picker';
      const created = await this.modals.create({
        id: key,
        component,
        cssClass: `zg-${look}`,
        // `keepInputOnTop` already makes everything behind the modal inert.
        focusTrap: false,
        ...(isSheet && { breakpoints: isLocked ? [1] : [0, 1], initialBreakpoint: 1, handle: false }),
        ...more,
      });
      ignoreDoubleTap();
      colourBelow = this.statusBar.colour;
      this.statusBar.showFor(key);
      await created.present();
      announceModal(created);
      if (opening.isCancelled && !isLocked) void created.dismiss();
      return created;
    });
    const closed = await modal?.onDidDismiss<R>();
    // What was below is visible again.
    if (modal && isHere()) this.statusBar.setColour(colourBelow);
    // Ionic may restore the wrong focus, because a second tap can take it from the opener before Ionic remembers it.
    if (modal) giveFocusBack();
    return closed?.data;
  }

  /** Cancels modals that are still loading, because the user has left their page. Returns whether there were any. */
  cancelOpening(): boolean {
    this.openToken = {};
    return this.opening.size > 0;
  }

  /** Closes the top modal and passes this result to its opener. A dialog over it stays, since it closes itself. */
  async close(result?: unknown): Promise<void> {
    await openOverlays()
      .find(overlay => overlay.matches('ion-modal:not(.zg-dialog)'))
      ?.dismiss(result);
  }

  /** Asks the user a question. Resolves to true only if they tap "yes". */
  async ask(question: Question): Promise<boolean> {
    return (await this.dialog<boolean>(QUESTION, question)) === true;
  }
  /** Closes the question, because it no longer matters. */
  closeQuestion(): void {
    for (const overlay of openOverlays()) if (overlay.id === QUESTION) void overlay.dismiss();
  }

  /** Closes everything over a page that is gone, without a result. The update dialog stays. */
  closeAll(): void {
    for (const [key, opening] of this.opening) opening.isCancelled = key !== UPDATE;
    for (const overlay of openOverlays()) {
      if (overlay.id === UPDATE) continue;
      // The user needn't confirm leaving a page that is gone.
      overlay.canDismiss = true;
      void overlay.dismiss();
    }
  }

  /** Resolves when no modal or dialog is open any more. */
  async whenAllClosed(): Promise<void> {
    while (this.openModals.size) await Promise.allSettled(this.openModals);
  }
  private trackUntilClosed<T>(open: Promise<T>): Promise<T> {
    this.openModals.add(open);
    const gone = () => this.openModals.delete(open);
    open.then(gone, gone);
    return open;
  }

  /**
   * Handles the phone's back button. It cancels a modal that is just opening. In a dialog that a tap outside doesn't close,
   * it presses the dialog's own close button.
   */
  private back(next: () => void): void {
    const opening = [...this.opening.values()].at(-1);
    const top = topOverlay();
    if (opening) opening.isCancelled = true;
    else if (top?.backdropDismiss === false) top.querySelector<HTMLElement>(CLOSE_BUTTON)?.click();
    // The dialog may be asking whether to leave a page. The next handler would cancel that navigation, and the dialog would stay open.
    else if (top?.matches('.zg-dialog')) void top.dismiss(undefined, 'backdrop');
    else next();
  }

  /** Ionic checks only the top overlay. If that is a toast, Ionic would leave the page although a modal is open below the toast. */
  private backUnderToast(next: () => void): void {
    const overlay = topOverlay();
    if (overlay) void overlay.dismiss(undefined, 'backdrop');
    else next();
  }

  private async openOnce<T>(key: string, open: (opening: Opening) => Promise<T>): Promise<T | undefined> {
    const goingBack = key === UPDATE ? undefined : pendingBack(this.routes);
    if ((goingBack && (await goingBack)) || this.opening.has(key)) return undefined;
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
