import { Component, inject, type OnInit, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { PagePendingRequest } from '@app/core/pending-request';
import { storage } from '@app/core/storage';
import type { ExistingOrgRecord } from '@app/records/people';
import { routingURL } from '@app/services/routing-navigation.modal';
import { WebService } from '@app/services/web.service';
import { backToOnboarding, OnboardingStepsComponent } from '../onboarding-steps.component';
import { BaseModule } from '@app/ui/base.module';
import { LogOutComponent } from '../log-out.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { TileComponent } from '@app/ui/tile.component';

/** The existing business that the next page's form claims. Without ids, that form creates a new business. */
interface OrgQuery {
  systemUserId?: string;
  realmIdentifier?: string;
  /** The user has chosen to create a new business. */
  isNew?: true;
}

const NEW = -1;

/** The existing businesses with the user's phone number. The user claims one of them or starts a new one. */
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
  /** What the next page's form gets about the chosen entry. */
  readonly userCreds = signal<OrgQuery | undefined>(undefined);

  /** A request that the user no longer waits for resolves to undefined. */
  readonly waiting = new PagePendingRequest();
  readonly failure = signal<unknown>(undefined);

  ngOnInit(): void {
    void this.fetOrgList(this.userData?.user_phone_number?.phone_number ?? '');
  }
  ionViewWillLeave(): void {
    this.waiting.cancel();
  }
  goBack(): void {
    void this.nav.navigateBack(`/${routingURL.NewUserOnboardingPage}`, backToOnboarding);
  }

  async fetOrgList(phone: string): Promise<void> {
    this.loader.set(true);
    this.failure.set(undefined);
    try {
      const found = await this.waiting.send(this.web.fetchExistingOrgs({ phone }));
      if (found === undefined) return;
      const list = found ?? [];
      this.userOrgList.set(list);
      if (!list.length) return void this.nav.navigateForward(`/${routingURL.NewUserOrgCreatePage}`, { replaceUrl: true });
      // If the user already belongs to one of the businesses, it is preselected.
      const own = storage.record('organization')?.realm_identifier;
      const index = Math.max(0, own ? list.findIndex(o => o.realmIdentifier === own) : 0);
      this.userMetaData(this.queryFor(list[index]), index, list[index]);
      this.loader.set(false);
    } catch (failure) {
      this.failure.set(failure);
      this.loader.set(false);
    }
  }
  queryFor({ helmorUserId, realmIdentifier }: ExistingOrgRecord): OrgQuery {
    return { systemUserId: helmorUserId, realmIdentifier };
  }

  startNew(): void {
    this.userMetaData({ isNew: true }, NEW);
  }
  /** Selects an entry, and remembers its business for the form on the next page. */
  userMetaData(query: OrgQuery, index: number, organization?: ExistingOrgRecord): void {
    this.selected.set(index);
    this.userCreds.set(query);
    storage.setRecord('migrationOrgData', index === NEW ? undefined : organization);
  }

  createOrg(query: OrgQuery | undefined): void {
    if (query) void this.nav.navigateForward(`/${routingURL.NewUserOrgCreatePage}`, { queryParams: query });
  }
}
