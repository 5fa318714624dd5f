import { Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { isAbroad } from '@app/core/session';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { routingURL } from '@app/services/routing-navigation.modal';
import { EmptyComponent } from '@app/ui/empty.component';
import { ErrorComponent } from '@app/ui/error.component';
import { SkeletonComponent } from '@app/ui/skeleton.component';
import { WalletSetup } from './wallet-setup';
import type { WalletState } from './wallet-state';

/** A `WalletState`, or a fixed state for content that doesn't depend on the wallet. */
export type FramedWallet = { state(): ReturnType<WalletState['state']> } & Partial<Pick<WalletState, 'error' | 'load'>>;

/** Wraps content that needs a wallet: it shows once the balance has loaded. An Indian business without a wallet can open one here. */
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
            <button class="btn" type="button" (click)="walletSetup.start()">{{ 'open-a-wallet' | notTranslate }}</button>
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
  /** The expected number of rows, for the skeleton. */
  readonly rows = input(3);
  readonly walletSetup = inject(WalletSetup);
  private readonly nav = inject(NavController);
  /** Wallets are accounts at an Indian bank, so businesses abroad can't open one. */
  readonly isAbroad = isAbroad();

  goHome(): void {
    void this.nav.navigateBack(`/${routingURL.HomePage}`);
  }
}
