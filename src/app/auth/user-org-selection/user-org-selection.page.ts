import { Component, computed, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { from } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { aboutBusiness } from '@app/core/names';
import { Patience } from '@app/core/patience';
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

/** Whoever works for several businesses says for which one they are here, and whoever was asked to join one whether they do. */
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
  readonly own = computed(() => this.userOrgList().filter(({ invitation }) => !invitation));
  readonly invitations = computed(() => this.userOrgList().filter(({ invitation }) => invitation));
  readonly say = translate;
  readonly answering = new Sending({ say: tapMessage, waiting: new Patience() });
  /** The invitation that was answered last, under which it stands what became of that. */
  readonly tried = signal<UserOrganization | undefined>(undefined);
  /** The one that is being answered. */
  readonly busy = computed(() => (this.answering.isBusy() ? this.tried() : undefined));
  readonly isJoining = signal(false);

  constructor() {
    this.fetchLiveUserOrgList();
  }
  ionViewWillEnter(): void {
    this.fetchLiveUserOrgList();
  }

  fetchLiveUserOrgList(): void {
    const stored = storage.record('userOrganizations');
    if (stored) this.userOrgList.set(stored);
    else this.goOn();
  }

  async answer(entry: UserOrganization, isAccepted: boolean): Promise<void> {
    await this.answering.send(async () => {
      this.tried.set(entry);
      this.isJoining.set(isAccepted);
      const isCurrent = rememberSession();
      const { _id } = entry.organization_id;
      const answer = await this.answering.waiting.answer(this.auth.answerInvitation(_id, isAccepted));
      // Whoever works in another business by now, or has logged out, isn't taken to this one.
      if (answer === undefined || !isCurrent()) return;
      if (isAccepted) return await this.join(entry);
      const left = this.userOrgList().filter(other => other !== entry);
      this.userOrgList.set(left);
      storage.setRecord('userOrganizations', left);
      if (!left.length) this.startNew();
    });
  }
  /** As a member the user sees the business whole. */
  private async join(entry: UserOrganization): Promise<void> {
    this.auth.chooseOrganization(entry);
    const isCurrent = rememberSession();
    await this.answering.waiting.answer(from(this.auth.getOrgProfile())).catch(() => undefined); // The home asks again.
    if (isCurrent()) this.goOn();
  }
  startNew(): void {
    storage.remove('userOrganizations', 'userSelectedOrganization');
    void this.nav.navigateRoot(`/${routingURL.NewUserOnboardingPage}`, { replaceUrl: true });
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
