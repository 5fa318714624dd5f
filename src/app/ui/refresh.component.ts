import { Component, output, signal } from '@angular/core';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { whenDrawn } from '@app/core/idle';

/**
 * Pull to refresh, first inside a page's `ion-content`. The page loads again and shows its skeleton; the sign of the pull
 * goes after two seconds, whatever has answered.
 */
@Component({
  selector: 'app-refresh',
  imports: [IonRefresher, IonRefresherContent],
  host: { slot: 'fixed', style: 'display: contents' },
  template: `
    @if (isDrawn()) {
      <ion-refresher slot="fixed" (ionRefresh)="pull($event)"><ion-refresher-content /></ion-refresher>
    }
  `,
})
export class RefreshComponent {
  readonly pulled = output<void>();
  /** Nobody pulls a page that they don't see yet, and to make this holds up a cheap phone. */
  readonly isDrawn = signal(false);

  constructor() {
    whenDrawn(() => this.isDrawn.set(true));
  }

  pull({ target }: { target: HTMLIonRefresherElement }): void {
    setTimeout(() => void target.complete(), 2000);
    this.pulled.emit();
  }
}
