import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { ModalController } from '@ionic/angular/modal-controller';
import { Subject } from 'rxjs';
import { AppLife, BACK } from '@app/device/app-life';
import { StatusBar } from '@app/device/status-bar';
import type { Commitment } from '@app/ui/commitment.component';
import { loadPart, NotLoaded } from './app-files';
import { ignoreDoubleBack, ignoreDoubleTap, introduce, rememberFocus, watchFront } from './front';
import { turningBack } from './history-nav';
import type { DialogKey, Modal, Opened } from './modals';
import { closeOneByBack, openOverlays, topOverlay } from './overlay-order';
import { rememberPage } from './remember-page';
import { canStepBack } from './step-back';

/** "page" fills the screen, "sheet" is as high as its content, "picker" is a sheet almost to the top, "dialog" a small box. */
export type ModalLook = 'page' | 'sheet' | 'picker' | 'dialog';

type ModalOptions = Parameters<ModalController['create']>[0];
/** What an opener may want otherwise: no closing by a tap outside, other heights to drag a sheet to. */
export type ModalMore = Partial<Pick<ModalOptions, 'backdropDismiss' | 'breakpoints' | 'initialBreakpoint' | 'canDismiss'>>;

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
  /** Done while the tap on "yes" lasts, as a browser wants it for a new tab. */
  onYes?: () => void;
}

interface DialogMore {
  /** A tap outside does nothing. */
  disableClose?: boolean;
}

/** Finds something in the table of all that opens, which the first view does without. */
type Find = (table: typeof import('./modals')) => Modal;

/** From the tap until it is there. */
interface Opening {
  /** The user pressed the phone's back button meanwhile, or the page beneath is gone. */
  isUnwanted?: boolean;
}

/** The cross of a dialog, or its button that closes it and does nothing else. */
const WAY_OUT = '[data-way-out]';

/** Concerns the app, not the page beneath. */
const UPDATE: DialogKey = 'AppVersionUpdatePopupComponent';
const QUESTION: DialogKey = 'QuestionComponent';

/** The one way to open something over a page. */
@Injectable({ providedIn: 'root' })
export class Overlays {
  private readonly modals = inject(ModalController);
  private readonly life = inject(AppLife);
  private readonly statusBar = inject(StatusBar);
  private readonly routes = inject(Router);
  private readonly opening = new Map<string, Opening>();
  /** Another one after each `drop`: what was asked for before is no longer wanted. */
  private wanted = {};
  /** Something could not be opened because its part of the app did not load. */
  readonly notLoaded = new Subject<void>();
  /** What lies over the page, from the tap that opens it until it is gone. */
  private readonly over = new Set<Promise<unknown>>();

  constructor() {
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
  modal<R>(...[key, inputs = {}, look, more = {}]: Opened): Promise<R | undefined> {
    const find: Find = ({ MODALS }) => ({ ...MODALS[key], ...(look && { look }) });
    return this.hold(this.show(key, find, { componentProps: inputs, ...more }));
  }

  /** Opens a small dialog, whose `Dialog` has the data, and answers what it closed with. */
  dialog<R>(key: DialogKey, dialogData?: unknown, { disableClose = false }: DialogMore = {}): Promise<R | undefined> {
    const find: Find = ({ DIALOGS }) => ({ load: DIALOGS[key], look: 'dialog' });
    return this.hold(this.show(key, find, { dialogData, backdropDismiss: !disableClose }));
  }

  private async show<R>(key: string, find: Find, more: Partial<ModalOptions> & { dialogData?: unknown }): Promise<R | undefined> {
    const giveFocusBack = rememberFocus();
    const isHere = rememberPage();
    let restoreBar = (): void => undefined;
    const modal = await this.once(key, async opening => {
      const isLocked = more.backdropDismiss === false;
      const { wanted } = this;
      const { load, look } = find(await loadPart(() => import('./modals')));
      const component = await loadPart(load);
      if (wanted !== this.wanted) throw new Error(`${key} came too late`);
      if (opening.isUnwanted && !isLocked) return undefined;
      const isSheet = look === 'sheet' || look === 'picker';
      const created = await this.modals.create({
        id: key,
        component,
        cssClass: `zg-${look}`,
        // What lies behind can't be reached anyway.
        focusTrap: false,
        ...(isSheet && { breakpoints: isLocked ? [1] : [0, 1], initialBreakpoint: 1, handle: false }),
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

  /** Closes the modal on top, handing this back to whoever opened it. A dialog over it closes itself. */
  async close(result?: unknown): Promise<void> {
    await openOverlays()
      .find(overlay => overlay.matches('ion-modal:not(.zg-dialog)'))
      ?.dismiss(result);
  }

  /** Asks something that stops the work. Whatever isn't a clear yes is a no. */
  async ask(question: Question): Promise<boolean> {
    return (await this.dialog<boolean>(QUESTION, question)) === true;
  }
  /** What was asked has settled itself. */
  endQuestion(): void {
    for (const overlay of openOverlays()) if (overlay.id === QUESTION) void overlay.dismiss();
  }

  /** Closes what was opened over a page that is gone, as if without a choice. The call for an update stays. */
  clear(): void {
    for (const [key, opening] of this.opening) opening.isUnwanted = key !== UPDATE;
    for (const overlay of openOverlays()) {
      if (overlay.id === UPDATE) continue;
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
   * The phone's back button reaches nothing below what is just opening. Where a tap outside closes nothing it takes the way
   * out that a dialog shows.
   */
  private back(next: () => void): void {
    const opening = [...this.opening.values()].at(-1);
    const top = topOverlay();
    if (opening) opening.isUnwanted = true;
    else if (top?.backdropDismiss === false) top.querySelector<HTMLElement>(WAY_OUT)?.click();
    // It may ask whether to leave a page: whoever comes next would stop the leaving, and the question would stay.
    else if (top?.matches('.zg-dialog')) void top.dismiss(undefined, 'backdrop');
    else next();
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
