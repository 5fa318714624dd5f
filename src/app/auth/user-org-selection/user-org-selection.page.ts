import { Component, computed, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { from } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { aboutBusiness } from '@app/core/names';
import { PendingRequest } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { tapMessage } from '@app/core/server-message';
import { rememberSession } from '@app/core/session';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { Media } from '@app/records/people';
import type { UserOrganization } from '@app/records/sign-in';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { LogOutComponent } from '../log-out.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { TileComponent } from '@app/ui/tile.component';

/** Lets a user with several businesses choose one, and an invited user accept or decline the invitation. */
@Component({
  selector: 'app-user-org-selection',
  imports: [BaseModule, LogOutComponent, OutcomeComponent, TileComponent],
  templateUrl: './user-org-selection.page.html',
  styles: `
    section p {
      margin-top: 8px;
    }
    .two {
      margin-top: 16px;
    }
  `,
})
export class UserOrgSelectionPage {
  private readonly auth = inject(AuthService);
  private readonly nav = inject(NavController);

  readonly userOrgList = signal<UserOrganization[]>([]);
  readonly businesses = computed(() => this.userOrgList().filter(({ invitation }) => !invitation));
  readonly invitations = computed(() => this.userOrgList().filter(({ invitation }) => invitation));
  readonly translate = translate;
  readonly answering = new Sending({ messageFor: tapMessage, waiting: new PendingRequest() });
  /** The invitation that was answered last. The outcome shows below it. */
  readonly lastAnswered = signal<UserOrganization | undefined>(undefined);
  /** The invitation that is being answered. */
  readonly busy = computed(() => (this.answering.isBusy() ? this.lastAnswered() : undefined));
  readonly isJoining = signal(false);

  constructor() {
    this.fetchLiveUserOrgList();
  }
  ionViewWillEnter(): void {
    this.fetchLiveUserOrgList();
  }

  /** Reads the businesses that the sign-in has stored. Without any, there is nothing to choose. */
  fetchLiveUserOrgList(): void {
    const stored = storage.record('userOrganizations');
    if (stored) this.userOrgList.set(stored);
    else this.openHome();
  }

  async answer(entry: UserOrganization, isAccepted: boolean): Promise<void> {
    await this.answering.send(async () => {
      this.lastAnswered.set(entry);
      this.isJoining.set(isAccepted);
      const isCurrent = rememberSession();
      const { _id } = entry.organization_id;
      const answer = await this.answering.waiting.send(this.auth.answerInvitation(_id, isAccepted));
      // The user may have switched to another business or logged out in the meantime.
      if (answer === undefined || !isCurrent()) return;
      if (isAccepted) return await this.join(entry);
      const left = this.userOrgList().filter(other => other !== entry);
      this.userOrgList.set(left);
      storage.setRecord('userOrganizations', left);
      if (!left.length) this.startNew();
    });
  }
  /** Loads the profile again after joining, because members see all of it. */
  private async join(entry: UserOrganization): Promise<void> {
    this.auth.chooseOrganization(entry);
    const isCurrent = rememberSession();
    await this.answering.waiting.send(from(this.auth.getOrgProfile())).catch(() => undefined); // The home page tries again.
    if (isCurrent()) this.openHome();
  }
  startNew(): void {
    storage.remove('userOrganizations', 'userSelectedOrganization');
    void this.nav.navigateRoot(`/${routingURL.NewUserOnboardingPage}`, { replaceUrl: true });
  }

  returnMediaUrl(media: readonly Media[] | undefined): string | undefined {
    return media?.find(entry => entry.media_id?.media_url)?.media_id?.media_url;
  }
  /** Details that distinguish businesses with similar names. */
  describe({ organization_id, snOrgProfileData }: UserOrganization): string {
    return aboutBusiness(snOrgProfileData?.trader_type, organization_id);
  }

  selectOrg(entry: UserOrganization | undefined): void {
    if (!entry) return;
    this.auth.chooseOrganization(entry);
    this.openHome();
  }
  /** Replaces this page in the back stack, because there is nothing left to choose. */
  private openHome(): void {
    void this.nav.navigateRoot(`/${routingURL.HomePage}`, { replaceUrl: true });
  }
}
