import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { TabFrame } from '@app/ui/tab-frame';
import { WalletEvents } from '../wallet-events';
import { IonIcon } from '@app/core/icons';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { PipeModule } from '@app/pipe.module';

/** The wallet's own tabs. */
@Component({
  selector: 'app-zoltra-pay-tabs',
  imports: [IonIcon, IonRouterOutlet, PipeModule],
  styles: `
    .pages {
      position: relative;
      flex: 1;
      contain: layout size style;
    }
  `,
  template: `
    <div class="pages"><ion-router-outlet tabs="true" /></div>
    <nav class="bar">
      @for (tab of tabs; track tab.type) {
        @let isOn = isActive(tab.path);
        <button type="button" [class.on]="isOn" [attr.aria-current]="isOn ? 'page' : null" (click)="open(tab)">
          <ion-icon [name]="tab.icon + (isOn ? '' : '-outline')" aria-hidden="true" />{{ tab.name | notTranslate }}
        </button>
      }
    </nav>
  `,
})
export class ZoltraPayTabsPage extends TabFrame {
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);
  private readonly util = inject(UtilService);
  private readonly events = inject(WalletEvents);
  private readonly address = toSignal(this.router.events.pipe(map(() => this.router.url)), { initialValue: this.router.url });

  readonly tabs = [
    { type: 'home', path: routingURL.VirtualAccountDetailPage, name: 'home', icon: 'home', event: TraderEventType.Payments_home },
    {
      type: 'transaction',
      path: routingURL.TransactionListPage,
      name: 'transactions',
      icon: 'list',
      event: TraderEventType.Payments_transaction,
    },
    { type: 'bank', path: routingURL.BankAccountListPage, name: 'bank-accounts', icon: 'business', event: TraderEventType.Payments_bank },
  ] as const;

  override ionViewWillLeave(): void {
    this.util.getBucketDetails();
    super.ionViewWillLeave();
  }

  isActive(path: string): boolean {
    return this.address().startsWith(`/${path}`);
  }
  open({ path, event }: (typeof this.tabs)[number]): void {
    this.events.report(event, 'Payments Footer');
    void this.nav.navigateRoot(`/${path}`, { animated: false });
  }
}
