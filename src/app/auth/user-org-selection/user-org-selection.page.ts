import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { addIcons } from '@app/core/icons';
import chevronForwardOutline from '@icons/chevron-forward-outline.svg';
import { AuthService } from '@app/auth/auth.service';
import { aboutBusiness } from '@app/core/names';
import { storage } from '@app/core/storage';
import type { Media } from '@app/records/people';
import type { UserOrganization } from '@app/records/sign-in';
import { routingURL } from '@app/services/routing-navigation.modal';

/** Whoever works for several businesses says for which one they are here. */
@Component({ selector: 'app-user-org-selection', standalone: false, templateUrl: './user-org-selection.page.html' })
export class UserOrgSelectionPage {
  private readonly auth = inject(AuthService);
  private readonly nav = inject(NavController);

  userOrgList: UserOrganization[] = [];

  constructor() {
    addIcons({ chevronForwardOutline });
    this.fetchLiveUserOrgList();
  }
  ionViewWillEnter(): void {
    this.fetchLiveUserOrgList();
  }

  fetchLiveUserOrgList(): void {
    const stored = storage.record('userOrganizations');
    if (stored) this.userOrgList = stored;
    else this.goOn();
  }

  returnMediaUrl(media: readonly Media[] | undefined): string | undefined {
    return media?.find(entry => entry.media_id?.media_url)?.media_id?.media_url;
  }
  /** What tells two businesses of similar names apart. */
  describe({ organization_id, snOrgProfileData }: UserOrganization): string {
    return aboutBusiness(snOrgProfileData?.trader_type, organization_id);
  }

  selectOrg(entry: UserOrganization | undefined): void {
    if (!entry) return;
    this.auth.chooseOrganization(entry);
    this.goOn();
  }
  /** There is nothing left to choose here, so nobody is led back. */
  private goOn(): void {
    void this.nav.navigateRoot(`/${routingURL.HomePage}`, { replaceUrl: true });
  }
}
