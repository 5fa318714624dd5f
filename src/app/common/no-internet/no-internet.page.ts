import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import type { Subscription } from 'rxjs';
import { type Connection, Network } from '@app/device/network';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';

/** Nothing leads from the home to these steps of a sign-in. */
const STEPS = ['OtpPage', 'ProductLinesPage'] as const;

/** Stands in for every page while there is no network, and leads home when it returns. */
@Component({
  selector: 'app-no-internet',
  imports: [BaseModule],
  templateUrl: './no-internet.page.html',
  styles: 'app-error { min-height: 100%; align-content: center; }',
})
export class NoInternetPage {
  private readonly nav = inject(NavController);
  private readonly network = inject(Network);
  private readonly router = inject(Router);
  /** Where the user was. */
  private before = '';
  private watch?: Subscription;
  private again?: ReturnType<typeof setTimeout>;
  isStillOffline = false;

  ionViewWillEnter(): void {
    this.isStillOffline = false;
    const here = this.router.currentNavigation() ?? this.router.lastSuccessfulNavigation();
    this.before = here?.previousNavigation?.finalUrl?.toString() ?? '';
    this.nonetwork();
    // It may have come back before this page was there to hear of it.
    void this.network.current().then(state => state.connected && this.goHome(state));
  }
  /** Left for good: a later return of the network must not take anybody from what they are doing. */
  ionViewWillLeave(): void {
    this.watch?.unsubscribe();
  }

  nonetwork(): void {
    this.watch?.unsubscribe();
    this.watch = this.network.returned.subscribe(state => this.goHome(state));
  }

  async tryAgain(): Promise<void> {
    const state = await this.network.current();
    this.isStillOffline = !state.connected;
    if (state.connected) this.goHome(state);
  }

  private goHome({ type }: Connection): void {
    const isStep = STEPS.some(step => this.before.startsWith(`/${routingURL[step]}`));
    const reset = () => void this.nav.navigateRoot(isStep ? this.before : `/${routingURL.HomePage}`, { replaceUrl: true });
    reset();
    clearTimeout(this.again);
    // Wi-Fi says that it is there a moment before anything gets through.
    if (type === 'wifi') this.again = setTimeout(reset, 300);
  }
}
