import { Component, inject, type OnInit, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { PagePatience } from '@app/core/patience';
import { storage } from '@app/core/storage';
import type { ExistingOrgRecord } from '@app/records/people';
import { routingURL } from '@app/services/routing-navigation.modal';
import { WebService } from '@app/services/web.service';
import { backToOnboarding, OnboardingStepsComponent } from '../onboarding-steps.component';
import { BaseModule } from '@app/ui/base.module';
import { LogOutComponent } from '../log-out.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { TileComponent } from '@app/ui/tile.component';

/** Which business the form after this page takes over; without any it makes a new one. */
interface OrgQuery {
  systemUserId?: string;
  realmIdentifier?: string;
  /** Only says that the form was opened from here. */
  isNew?: true;
}

const NEW = -1;

/** The businesses on record under the user's phone number: one of them is theirs, or they start a new one. */
@Component({
  selector: 'app-existing-users-list',
  imports: [BaseModule, LogOutComponent, OnboardingStepsComponent, OutcomeComponent, TileComponent],
  templateUrl: './existing-users-list.page.html',
})
export class ExistingUsersListPage implements OnInit {
  private readonly web = inject(WebService);
  private readonly nav = inject(NavController);

  readonly userData = storage.record('user_cred');
  readonly userOrgList = signal<ExistingOrgRecord[]>([]);
  readonly selected = signal(0);
  readonly loader = signal(true);
  readonly userCreds = signal<OrgQuery | undefined>(undefined);

  readonly waiting = new PagePatience();
  readonly failure = signal<unknown>(undefined);

  ngOnInit(): void {
    void this.fetOrgList(this.userData?.user_phone_number?.phone_number ?? '');
  }
  ionViewWillLeave(): void {
    this.waiting.leave();
  }
  goBack(): void {
    void this.nav.navigateBack(`/${routingURL.NewUserOnboardingPage}`, backToOnboarding);
  }

  async fetOrgList(phone: string): Promise<void> {
    this.loader.set(true);
    this.failure.set(undefined);
    try {
      const found = await this.waiting.answer(this.web.fetchExistingOrgs({ phone }));
      if (found === undefined) return;
      const list = found ?? [];
      this.userOrgList.set(list);
      if (!list.length) return void this.nav.navigateForward(`/${routingURL.NewUserOrgCreatePage}`, { replaceUrl: true });
      // Whoever works for one of them already wants that one.
      const own = storage.record('organization')?.realm_identifier;
      const index = Math.max(0, own ? list.findIndex(o => o.realmIdentifier === own) : 0);
      this.userMetaData(this.claimOf(list[index]), index, list[index]);
      this.loader.set(false);
    } catch (failure) {
      this.failure.set(failure);
      this.loader.set(false);
    }
  }
  claimOf({ helmorUserId, realmIdentifier }: ExistingOrgRecord): OrgQuery {
    return { systemUserId: helmorUserId, realmIdentifier };
  }

  startNew(): void {
    this.userMetaData({ isNew: true }, NEW);
  }
  userMetaData(query: OrgQuery, index: number, organization?: ExistingOrgRecord): void {
    this.selected.set(index);
    this.userCreds.set(query);
    storage.setRecord('migrationOrgData', index === NEW ? undefined : organization);
  }

  createOrg(query: OrgQuery | undefined): void {
    if (query) void this.nav.navigateForward(`/${routingURL.NewUserOrgCreatePage}`, { queryParams: query });
  }
}
