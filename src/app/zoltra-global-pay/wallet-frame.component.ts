import { Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { isAbroad } from '@app/core/session';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { routingURL } from '@app/services/routing-navigation.modal';
import { EmptyComponent } from '@app/ui/empty.component';
import { ErrorComponent } from '@app/ui/error.component';
import { SkeletonComponent } from '@app/ui/skeleton.component';
import { WalletDoor } from './wallet-door';
import type { WalletState } from './wallet-state';

/** A wallet, or how one stands that nobody has to ask for. */
export type FramedWallet = { state(): ReturnType<WalletState['state']> } & Partial<Pick<WalletState, 'error' | 'load'>>;

/** What needs a wallet: its content shows once the balance is there; a business without one is led to opening it, if it may. */
@Component({
  selector: 'app-wallet-frame',
  imports: [EmptyComponent, ErrorComponent, NotTranslatePipe, SkeletonComponent],
  host: { style: 'display: block' },
  template: `
    @switch (wallet().state()) {
      @case ('ready') {
        <ng-content />
      }
      @case ('none') {
        @if (isAbroad) {
          <app-empty
            icon="wallet-outline"
            [title]="'wallet-in-india-only' | notTranslate"
            [text]="'wallet-in-india-only-text' | notTranslate"
          >
            <button class="btn" type="button" (click)="goHome()">{{ 'to-the-home' | notTranslate }}</button>
          </app-empty>
        } @else {
          <app-empty icon="wallet-outline" [title]="'You have no wallet yet' | notTranslate" [text]="'no-wallet-text' | notTranslate">
            <button class="btn" type="button" (click)="door.enter()">{{ 'open-a-wallet' | notTranslate }}</button>
          </app-empty>
        }
      }
      @case ('failed') {
        <app-error [title]="'wallet-failed' | notTranslate" [error]="wallet().error?.()" (retry)="wallet().load?.()" />
      }
      @default {
        <app-skeleton class="sec" [count]="rows()" />
      }
    }
  `,
})
export class WalletFrameComponent {
  readonly wallet = input.required<FramedWallet>();
  /** How many rows the content will have. */
  readonly rows = input(3);
  readonly door = inject(WalletDoor);
  private readonly nav = inject(NavController);
  /** Wallets are accounts at an Indian bank: nobody else is offered one. */
  readonly isAbroad = isAbroad();

  goHome(): void {
    void this.nav.navigateBack(`/${routingURL.HomePage}`);
  }
}
