import { Component, output, signal } from '@angular/core';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { whenDrawn } from '@app/core/idle';

/**
 * Pull to refresh, as the first element in a page's `ion-content`. The spinner disappears after two seconds, whether or
 * not the response has arrived.
 */
@Component({
  selector: 'app-refresh',
  imports: [IonRefresher, IonRefresherContent],
  host: { slot: 'fixed', style: 'display: contents' },
  template: `
    @if (isPageVisible()) {
      <ion-refresher slot="fixed" (ionRefresh)="pull($event)"><ion-refresher-content /></ion-refresher>
    }
  `,
})
export class RefreshComponent {
  readonly pulled = output<void>();
  /** False until the page is visible, because creating the refresher is slow on cheap phones and nobody needs it earlier. */
  readonly isPageVisible = signal(false);

  constructor() {
    whenDrawn(() => this.isPageVisible.set(true));
  }

  pull({ target }: { target: HTMLIonRefresherElement }): void {
    setTimeout(() => void target.complete(), 2000);
    this.pulled.emit();
  }
}
