import { Component, DestroyRef, inject, input, type OnInit, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, type Params } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { environment } from '@env';
import { query } from '@app/core/address';
import { type FrameBridgeMessage, frameSession, frameUser, cacheBuster } from '@app/core/frame-bridge';
import { Overlays } from '@app/core/overlays';
import { personName } from '@app/core/person';
import { serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { Outside } from '@app/device/outside';
import { isNativeApp } from '@app/device/phone';
import { Recorder } from '@app/device/recorder';
import type { AccountManager } from '@app/records/app';
import { FrameFiles } from '@app/services/frame-files';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { TAB_PAGES, type TabName } from '@app/ui/tab-bar.component';
import { BaseModule } from '../ui/base.module';
import { FrameComponent } from '../ui/frame.component';
import { SheetComponent } from '../ui/sheet.component';
import { TabBarComponent } from '../ui/tab-bar.component';

interface TradesTarget {
  /** What the module opens: all trades, the chat with the account manager ("kam"), or the chat about a loan. */
  type?: string;
  roomId?: string;
  kamDetails?: AccountManager[];
  isLoanOrderApproval?: string;
}

/** Orders with their documents and chats, or a chat with a lender or the account manager, in the platform's embedded module. */
@Component({
  selector: 'app-zoltra-global-trades',
  imports: [BaseModule, FrameComponent, SheetComponent, TabBarComponent],
  templateUrl: './zoltra-global-trades.page.html',
  providers: [FrameFiles],
})
export class ZoltraGlobalTradesPage implements OnInit {
  private readonly route = inject(ActivatedRoute);
  private readonly destroyed = inject(DestroyRef);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly outside = inject(Outside);
  private readonly recorder = inject(Recorder);
  private readonly util = inject(UtilService);
  private readonly files = inject(FrameFiles);

  /** Set only when the page opens as a modal. */
  readonly data = input<TradesTarget>({});

  readonly currDateTime = cacheBuster();
  readonly type = signal<string | undefined>(undefined);
  readonly manager = signal('');
  readonly address = signal('');

  get isModal(): boolean {
    return !!Object.keys(this.data()).length;
  }

  ngOnInit(): void {
    this.allowVoiceNotes();
    if (this.isModal) return this.show(this.data());
    // The page may still be open below others when a new link opens it with other parameters.
    this.route.queryParams
      .pipe(takeUntilDestroyed(this.destroyed))
      .subscribe(wanted => this.show(Object.keys(wanted).length ? wanted : { type: 'trade' }));
  }

  private show({ type, roomId, kamDetails, isLoanOrderApproval }: TradesTarget | Params): void {
    const kam = (kamDetails as AccountManager[] | undefined)?.[0]?.kam?.userId;
    this.type.set(type);
    this.manager.set(personName(kam));
    const localStorageData = {
      ...frameUser(),
      organizationPortalName: undefined,
      isWithLoanList: true,
      type: type || undefined,
      chatRedirection: { roomId: roomId || undefined, kamDetails: kam },
      user_id: storage.record('user_cred')?._id,
      isLoanOrderApproval: isLoanOrderApproval === 'true' || undefined,
    };
    const platformData = { appType: 'Zoltra-Global', type: storage.text('platform') || 'web', device: 'mobile' };
    const parameters = query({
      localStorageData: JSON.stringify(localStorageData),
      ...frameSession(),
      platformData: JSON.stringify(platformData),
      random: this.currDateTime,
    });
    this.address.set(environment.zg_csdk + parameters);
  }

  /** Triggers the phone's microphone prompt now, so that it doesn't interrupt a voice note in the module's chats. */
  private allowVoiceNotes(): void {
    if (!isNativeApp() || !this.recorder.isAvailable) return;
    void this.recorder.start().then(
      () => this.recorder.stop(),
      () => undefined,
    );
  }

  async messageListener(message: FrameBridgeMessage): Promise<void> {
    if (message.close) {
      if (this.isModal) await this.close();
      void this.nav.navigateForward(message.render_URL ?? `/${routingURL.HomePage}`);
    } else if (message.loanClose) this.go(routingURL.ZgLoanDashboardPage);
    else if (message.loanOrderClose) this.go(routingURL.HomePage);
    else if (message.isShipmentTrackLive && !message.uploadedDocDownload) await this.followShipment(message.isShipmentTrackLive);
    else this.files.handleMessage(message);
  }
  private async followShipment(address: string): Promise<void> {
    try {
      await this.outside.openInApp(address);
    } catch (failure) {
      void this.util.presentToast(serverMessage(failure));
    }
  }

  close(): Promise<void> {
    return this.overlays.close();
  }
  goTo(tab: TabName): void {
    if (tab !== 'trades') void this.nav.navigateForward(TAB_PAGES[tab]);
  }
  private go(path: string): void {
    void this.nav.navigateForward(`/${path}`);
  }
}
