import { Component, inject, type OnInit } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { tapMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { withLanguage } from '@app/core/words';
import { Outside } from '@app/device/outside';
import type { Hosted } from '@app/records/hosted';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { TileComponent } from '@app/ui/tile.component';

/** For businesses of a kind that the phone app doesn't serve: a link to the platform's web app. */
@Component({
  selector: 'app-web-app-navigate-modal',
  imports: [BaseModule, TileComponent],
  templateUrl: './web-app-navigate-modal.page.html',
})
export class WebAppNavigateModalPage implements OnInit {
  private readonly voriz = inject(VorizApiService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly outside = inject(Outside);

  readonly profile = storage.record('sn-org-profile');
  readonly email = storage.text('sign_up');
  private webUrl?: Hosted<{ url: string }>;
  readonly opening = new Sending({ messageFor: tapMessage });

  ngOnInit(): void {
    void this.webAppNavigation().catch(() => undefined); // The button retries this.
  }
  ionViewDidEnter(): void {
    if (this.profile?.trader_type === 'Both') void this.chooseTraderType();
  }

  async webAppNavigation(): Promise<void> {
    this.webUrl = await firstValueFrom(this.voriz.vorizZoltraService<{ url: string }>({ type: 'web_url' }));
  }
  async webAppNavigate(): Promise<void> {
    await this.opening.send(async () => {
      if (!this.webUrl) await this.webAppNavigation();
      if (this.webUrl) this.outside.open(withLanguage(this.webUrl.value.url));
    });
  }
  doLogout(): void {
    this.util.clearCookie();
  }

  /** A business that both imports and exports has to choose one of the two roles. */
  private async chooseTraderType(): Promise<void> {
    if (!(await this.overlays.dialog<boolean>('ImporterExporterPopupComponent', undefined, { disableClose: true }))) return;
    // The app starts anew for the chosen role, as on a first visit.
    storage.remove('isTour');
    location.assign('/');
  }
}
