import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { PagedList } from '@app/core/paged-list';
import { storage } from '@app/core/storage';
import { nextTierLabel, nextTierKey, nextTierName } from '@app/core/usage-limit';
import type { RequirementRecord } from '@app/records/market';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import { MarketFilter } from '@app/ui/market-filter';
import { RequirementActions } from '../requirement-actions';
import { requirementFeedQuery } from '../requirement-feed';
import { BaseModule } from '@app/ui/base.module';
import { FilterChipsComponent } from '@app/ui/filter-chips.component';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { RequirementCardComponent } from '../requirement-card.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';

const PAGE = 'Requirement List Page';

/** The requirements of all businesses, and in a second tab those of the user's own. */
@Component({
  selector: 'app-importer-demands-list',
  imports: [BaseModule, FilterChipsComponent, ListFrameComponent, RefreshComponent, RequirementCardComponent, SearchFieldComponent],
  templateUrl: './importer-demands-list.page.html',
  styles: '.better { padding: 0 16px; border-bottom: var(--zg-hair); }',
})
export class ImporterDemandsListPage {
  private readonly requirements = inject(RequirementsService);
  private readonly _aws = inject(AwsEventService);
  private readonly gate = inject(UsageGate);
  private readonly nav = inject(NavController);

  readonly requirementTab = signal<'All' | 'My'>('All');
  readonly requirementList = new PagedList<RequirementRecord>(part => this.requirementListFeed(part), 30);
  /** Loads when the tab opens, and never for guests, who have no requirements. */
  readonly myrequirementList = new PagedList<RequirementRecord>(
    part => this.requirements.getRequirement('mine', part),
    30,
  ).waitForRestart();
  readonly filter = new MarketFilter({
    page: PAGE,
    removeEvent: 'Requirement_filters_removed',
    hasRequirementTypes: true,
    onChange: () => this.requirementList.restart(),
  });

  /** The form for a new demand is open. */
  readonly isAddDemandDisabledBtn = signal(false);
  private readonly allActions = new RequirementActions({
    page: PAGE,
    rows: () => this.requirementList.rows,
    hasPublicSheet: true,
    // Only importers copy the requirements of others, because the copy asks to buy the goods.
    sheetEntries: () => (this.isImporter ? ['share', 'copy', 'close', 'report', 'block'] : ['share', 'close', 'report', 'block']),
  });
  private readonly ownActions = new RequirementActions({
    page: PAGE,
    rows: () => this.myrequirementList.rows,
    sheetEntries: () => ['invite', 'copy', 'close'],
  });

  readonly menuPage = routingURL.MenuPage;

  get list(): PagedList<RequirementRecord> {
    return this.requirementTab() === 'All' ? this.requirementList : this.myrequirementList;
  }
  get actions(): RequirementActions {
    return this.requirementTab() === 'All' ? this.allActions : this.ownActions;
  }
  private get isImporter(): boolean {
    return storage.record('sn-org-profile')?.trader_type === 'Importer';
  }

  private requirementListFeed(part: { skip: number; limit: number }) {
    return this.requirements.getRequirementFeeds(
      requirementFeedQuery(this.filter.selection(), { ...part, sort: 'recency', bucket: 'All' }),
    );
  }

  segmentChanged(tab: 'All' | 'My'): void {
    this._aws.triggerTraderEvent('Requirement_sub_tab', { sourcePage: PAGE });
    // Guests have no requirements of their own: the login opens, and behind it the tab stays "All".
    const canOpen = tab === 'All' || this.gate.ensureSignedIn();
    this.requirementTab.set(canOpen ? tab : 'All');
    this.list.restart();
  }
  doRefresh(): void {
    this.list.restart();
  }

  async createRequirementValidate(): Promise<void> {
    this.isAddDemandDisabledBtn.set(true);
    await this.allActions.createRequirementValidate();
    this.list.reload();
    this.isAddDemandDisabledBtn.set(false);
  }

  get becomeNextTier(): string | undefined {
    return nextTierLabel();
  }
  upgradeSilverBenefits(): void {
    void this.nav.navigateForward([`/${routingURL.UpgradeBenefitsPage}`, nextTierKey()]);
    this._aws.triggerTraderEvent('Business_credibility', { buttonName: `Tap on Become ${nextTierName()}`, sourcePage: PAGE });
  }
}
