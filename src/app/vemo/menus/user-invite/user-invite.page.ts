import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { environment } from '@env';
import { query } from '@app/core/address';
import { type FrameBridgeMessage, frameUser, cacheBuster } from '@app/core/frame-bridge';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { FrameComponent } from '@app/ui/frame.component';

/** The platform's own module for inviting colleagues to the business, in an iframe whose URL carries the data of the inviting user. */
@Component({ selector: 'app-user-invite', imports: [BaseModule, FrameComponent], templateUrl: './user-invite.page.html' })
export class UserInvitePage {
  private readonly overlays = inject(Overlays);
  private readonly router = inject(Router);

  readonly currDateTime = cacheBuster();
  readonly webUrl =
    `${environment.transactionBaseUrl}/user-invite` +
    query({
      localStorageData: JSON.stringify({
        ...frameUser(),
        role: storage.record('role') ?? null,
        organizationCurrency: storage.record('organization')?.organization_currency,
      }),
      data: '{}',
      accessToken: storage.text('accessToken'),
      random: this.currDateTime,
      parentUrl: location.origin,
    });

  onFrameMessage({ close }: FrameBridgeMessage): void {
    if (close) void this.leave(true);
  }
  dismiss(): void {
    void this.leave();
  }

  private async leave(isInvited?: true): Promise<void> {
    await this.overlays.close(isInvited);
    await this.router.navigateByUrl(`/${routingURL.UserInviteListPage}`);
  }
}
