import { Component, HostListener, inject } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { Router } from '@angular/router';
import { environment } from '@env';
import { query } from '@app/core/address';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { routingURL } from '@app/services/routing-navigation.modal';

const MODULE = environment.transactionBaseUrl;

/** The platform's own module for inviting somebody, in a frame that learns from its address who invites. */
@Component({
  selector: 'app-user-invite',
  standalone: false,
  templateUrl: './user-invite.page.html',
  styles: 'iframe { position: absolute; width: 100%; height: 100%; border: 0; }',
})
export class UserInvitePage {
  private readonly overlays = inject(Overlays);
  private readonly router = inject(Router);

  readonly currDateTime = Date.now() + Math.floor(Math.random() * 1_000_000);
  readonly webUrl = inject(DomSanitizer).bypassSecurityTrustResourceUrl(
    `${MODULE}/user-invite` +
      query({
        localStorageData: JSON.stringify(inviter()),
        data: '{}',
        accessToken: storage.text('accessToken'),
        random: this.currDateTime,
        parentUrl: location.origin,
      }),
  );
  isLoaded = false;

  @HostListener('window:message', ['$event'])
  heard({ origin, data }: MessageEvent<{ close?: unknown } | null>): void {
    if (origin === new URL(MODULE).origin && data?.close) void this.leave(true);
  }
  dismiss(): void {
    void this.leave();
  }

  private async leave(isInvited?: true): Promise<void> {
    await this.overlays.close(isInvited);
    await this.router.navigateByUrl(`/${routingURL.UserInviteListPage}`);
  }
}

/** Who invites, and for which business. What is unknown is left out. */
function inviter() {
  const organization = storage.record('organization');
  const user = storage.record('user_cred');
  return {
    organizationId: organization?._id,
    profileId: storage.record('sn-org-profile')?._id,
    systemUserId: user?.registry_user_id,
    organizationName: organization?.organization_name,
    organizationPortalName: organization?.organization_portal_name,
    realm_identifier: organization?.realm_identifier,
    triggerName: user?.first_name?.[0]?.description,
    email: user?.user_email?.email,
    role: storage.record('role') ?? null,
    organizationCurrency: organization?.organization_currency,
  };
}
