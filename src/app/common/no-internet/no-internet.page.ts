import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { WayOut } from '@app/core/way-out';
import { Network } from '@app/device/network';
import { BaseModule } from '@app/ui/base.module';

/** Lies over every page while there is no network. What its user was doing is still there when it returns. */
@Component({
  selector: 'app-no-internet',
  imports: [BaseModule],
  templateUrl: './no-internet.page.html',
  styles: 'app-error { min-height: 100%; align-content: center; }',
})
export class NoInternetPage {
  private readonly network = inject(Network);
  private readonly way = new WayOut();
  readonly isStillOffline = signal(false);

  constructor() {
    this.nonetwork();
  }

  ionViewWillEnter(): void {
    // It may have come back before this page was there to hear of it.
    void this.network.current().then(({ connected }) => connected && this.way.out());
  }

  nonetwork(): void {
    this.network.returned.pipe(takeUntilDestroyed()).subscribe(() => void this.way.out());
  }

  async tryAgain(): Promise<void> {
    const { connected } = await this.network.current();
    this.isStillOffline.set(!connected);
    if (connected) await this.way.out();
  }
}
