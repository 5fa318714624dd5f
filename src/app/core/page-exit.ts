import { afterNextRender, ElementRef, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { Overlays } from './overlays';
import { translate } from './words';

interface ExitOptions {
  /** The page to open if there is none to go back to. */
  fallbackKey?: RouteKey;
  /** Whether unsaved input would be lost. Then the user has to confirm, however they leave. Not for a page that keeps a draft. */
  isUnsaved?: () => boolean;
}

/**
 * Closes a page that opens as a modal over another page and may also have its own route:
 *
 *   readonly exit = new PageExit({ isUnsaved: () => this.form.dirty });
 *   this.exit.leave(result);   // closes the modal with the result, or goes to the page before
 *
 * If there is unsaved input, the close button, the phone's back button and a swipe all ask the user to confirm. On a route
 * `ConfirmationGuard` does so, through `canDeactivate = () => this.exit.canLeave();`.
 */
export class PageExit {
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private confirmation?: Promise<boolean>;
  private closing?: Promise<boolean>;
  private isDone = false;

  constructor(private readonly options: ExitOptions = {}) {
    if (options.isUnsaved) afterNextRender(() => this.modal && (this.modal.canDismiss = () => this.canLeave()));
  }

  get isModal(): boolean {
    return !!this.modal;
  }
  private get modal(): HTMLIonModalElement | null {
    return this.page.closest('ion-modal');
  }

  /** Leaves the page. Resolves to false if the user decides to stay. */
  async leave(result?: unknown): Promise<boolean> {
    if (this.modal) return this.close(this.modal, result);
    // The page has closed meanwhile, so this would close the page below it.
    if (!this.page.isConnected) return true;
    if (await this.nav.pop()) return true;
    return this.nav.navigateBack('/' + routingURL[this.options.fallbackKey ?? 'HomePage']);
  }

  /**
   * While the user is being asked, Ionic queues further calls of `dismiss`, and would then ask again. So a second tap shares
   * the first call.
   */
  private close(modal: HTMLIonModalElement, result: unknown): Promise<boolean> {
    if (this.isSettled() || !this.closing) this.closing = modal.dismiss(result).finally(() => (this.closing = undefined));
    return this.closing;
  }

  /** Leaves without asking, because everything is saved. */
  done(result?: unknown): Promise<boolean> {
    this.isDone = true;
    return this.leave(result);
  }

  /** Whether nothing would be lost. If the input was saved while the user was still being asked, this closes the dialog. */
  private isSettled(): boolean {
    const isSettled = this.isDone || !this.options.isUnsaved?.();
    if (isSettled && this.confirmation) this.overlays.closeQuestion();
    return isSettled;
  }

  async canLeave(): Promise<boolean> {
    if (this.isSettled()) return true;
    // A second tap shares the dialog that is already open.
    this.confirmation ??= this.overlays
      .ask({
        title: translate('Are you sure you want to navigate away from this page ? '),
        yes: translate('yes'),
        no: translate('no'),
        isDestructive: true,
      })
      .finally(() => (this.confirmation = undefined));
    return this.confirmation;
  }
}
