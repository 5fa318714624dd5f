import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { PageExit } from '@app/core/page-exit';
import { Network } from '@app/device/network';
import { BaseModule } from '@app/ui/base.module';

/** Covers every page while there is no network. The page below keeps its state. */
@Component({
  selector: 'app-no-internet',
  imports: [BaseModule],
  templateUrl: './no-internet.page.html',
  styles: 'app-error { min-height: 100%; align-content: center; }',
})
export class NoInternetPage {
  private readonly network = inject(Network);
  private readonly exit = new PageExit();
  readonly isStillOffline = signal(false);

  constructor() {
    this.nonetwork();
  }

  ionViewWillEnter(): void {
    // The network may have come back before this page subscribed to its events.
    void this.network.current().then(({ connected }) => connected && this.exit.leave());
  }

  nonetwork(): void {
    this.network.returned.pipe(takeUntilDestroyed()).subscribe(() => void this.exit.leave());
  }

  async tryAgain(): Promise<void> {
    const { connected } = await this.network.current();
    this.isStillOffline.set(!connected);
    if (connected) await this.exit.leave();
  }
}
