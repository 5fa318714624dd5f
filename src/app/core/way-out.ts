import { afterNextRender, ElementRef, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { Overlays } from './overlays';
import { translate } from './words';

interface Ways {
  /** Where it leads when there is no page before this one. */
  home?: RouteKey;
  /** Whether something would be lost; then the user is asked, however they leave. Not for a page that keeps a draft. */
  isUnsaved?: () => boolean;
}

/**
 * The one way out of a page that opens over another one and may have an address of its own, too:
 *
 *   readonly way = new WayOut({ isUnsaved: () => this.form.dirty });
 *   this.way.out(result);   // closes the modal with the result, or goes to the page before
 *
 * The question comes for the cross, the phone's back button and a swipe alike. On a route `ConfirmationGuard` asks it,
 * through `canDeactivate = () => this.way.mayLeave();`.
 */
export class WayOut {
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private asked?: Promise<boolean>;
  private closing?: Promise<boolean>;
  private isDone = false;

  constructor(private readonly ways: Ways = {}) {
    if (ways.isUnsaved) afterNextRender(() => this.modal && (this.modal.canDismiss = () => this.mayLeave()));
  }

  get isModal(): boolean {
    return !!this.modal;
  }
  private get modal(): HTMLIonModalElement | null {
    return this.page.closest('ion-modal');
  }

  /** Leaves; false when the user would rather stay. */
  async out(result?: unknown): Promise<boolean> {
    if (this.modal) return this.close(this.modal, result);
    // It has closed meanwhile, and the page below it would go in its place.
    if (!this.page.isConnected) return true;
    if (await this.nav.pop()) return true;
    return this.nav.navigateBack('/' + routingURL[this.ways.home ?? 'HomePage']);
  }

  /** A modal closes for nothing else as long as its user is being asked, and would then ask again for a second tap. */
  private close(modal: HTMLIonModalElement, result: unknown): Promise<boolean> {
    if (this.isSettled() || !this.closing) this.closing = modal.dismiss(result).finally(() => (this.closing = undefined));
    return this.closing;
  }

  /** Everything is saved: leaves without a question. */
  done(result?: unknown): Promise<boolean> {
    this.isDone = true;
    return this.out(result);
  }

  /** Nothing would be lost. If it was saved while the user was still being asked, the question goes. */
  private isSettled(): boolean {
    const isSettled = this.isDone || !this.ways.isUnsaved?.();
    if (isSettled && this.asked) this.overlays.endQuestion();
    return isSettled;
  }

  async mayLeave(): Promise<boolean> {
    if (this.isSettled()) return true;
    // A second tap meets the same question.
    this.asked ??= this.overlays
      .ask({
        title: translate('Are you sure you want to navigate away from this page ? '),
        yes: translate('yes'),
        no: translate('no'),
        isLoss: true,
      })
      .finally(() => (this.asked = undefined));
    return this.asked;
  }
}
