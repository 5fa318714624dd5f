import { Component, inject, signal, viewChild } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { environment } from '@env';
import { type FrameBridgeMessage, cacheBuster } from '@app/core/frame-bridge';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { webAddress } from '@app/device/outside';
import { routingURL } from '@app/services/routing-navigation.modal';
import { FrameComponent } from '@app/ui/frame.component';
import { BaseModule } from '../ui/base.module';

/** Embeds any page whose URL the opener has stored, such as a partner's application form. */
@Component({ selector: 'app-zg-iframe-loader', imports: [BaseModule, FrameComponent], templateUrl: './zg-iframe-loader.page.html' })
export class ZgIframeLoaderPage {
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);

  private readonly frame = viewChild(FrameComponent);

  readonly address = signal('');
  private isListening = false;

  ionViewWillEnter(): void {
    const stored = webAddress(storage.text('IframeUrl'));
    const isSafe = stored && (!environment.production || stored.startsWith('https:'));
    // The embedded pages expect exactly this form, even after another query.
    this.address.set(isSafe ? `${stored}?random=${cacheBuster()}/iframe_web=iframe_web` : '');
    this.isListening = true;
  }
  ionViewWillLeave(): void {
    this.isListening = false;
  }

  /** The URL comes from hosted texts and may point anywhere, so only origins trusted in `environment` receive the session token. */
  get isTrusted(): boolean {
    return environment.trusted_frame_origins.split(' ').includes(new URL(this.address()).origin);
  }
  sendSession(): void {
    if (this.isTrusted) this.frame()?.sendMessage({ token: token(), data: sessionData() });
  }

  /** Handles the first closing message of the embedded page and ignores all later ones. */
  async onMessage({ close, isSubmit, render_URL }: FrameBridgeMessage): Promise<void> {
    if (!this.isListening) return;
    this.isListening = false;
    if (close && isSubmit) await this.navigateFSSuccessPopup();
    else if (close && render_URL) await this.nav.navigateBack(render_URL);
  }
  private async navigateFSSuccessPopup(): Promise<void> {
    // Continues however the user closes this dialog: the form below it has been submitted and no longer responds.
    await this.overlays.modal('PgDocumentSubmittedSucessfullyPage');
    await this.nav.navigateForward(`/${routingURL.PgBadgeStepsListPage}`, { replaceUrl: true });
  }

  goHome(): void {
    void this.nav.navigateBack(`/${routingURL.HomePage}`);
  }
}

const token = (): string | null => storage.text('accessToken') || null;

function sessionData() {
  const user = storage.record('user_cred');
  const { organization_id, legalTypeId } = storage.record('sn-org-profile') ?? {};
  return {
    iframe_web: 'iframe_web',
    accessToken: token(),
    user_cred: user ? JSON.stringify(user) : null,
    sn_org_profile: JSON.stringify({ organization_id, legalTypeId }),
    realmIdentifier: storage.text('realmIdentifier') || null,
    systemUserId: storage.text('systemUserId') || null,
    parentUrl: location.origin,
  };
}
