import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { PagedList } from '@app/core/paged-list';
import { translate } from '@app/core/words';
import type { RequirementRecord } from '@app/records/market';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { MarketTab } from '@app/ui/market-tab';
import { RequirementActions } from '../requirement-actions';
import { requirementFeedQuery } from '../requirement-feed';
import { BaseModule } from '@app/ui/base.module';
import { BecomeSilverComponent } from '@app/ui/become-silver.component';
import { MarketTabComponent } from '@app/ui/market-tab.component';
import { RequirementCardComponent } from '../requirement-card.component';

const PAGE = 'Requirement List Page';

/** What all businesses want to buy and to sell. */
@Component({
  selector: 'app-requirements-list',
  imports: [BaseModule, BecomeSilverComponent, MarketTabComponent, RequirementCardComponent],
  templateUrl: './requirements-list.page.html',
  styleUrl: './requirements-list.page.scss',
})
export class RequirementsListPage extends MarketTab<RequirementRecord> {
  private readonly requirements = inject(RequirementsService);
  private readonly voriz = inject(VorizApiService);
  private readonly overlays = inject(Overlays);
  private readonly sheets = inject(ActionSheetController);

  readonly list = new PagedList<RequirementRecord>(part => this.requirementListFeed(part), 30);
  readonly actions = new RequirementActions({
    page: PAGE,
    rows: () => this.list.rows,
    sheetEntries: () => ['share', 'invite', 'report', 'block'],
  });
  /** The key to sort by; without one the newest come first. */
  readonly filterData = signal('');
  /** What is special about the demands of Silver businesses. */
  readonly rfq_silver_list = new LoadedRecord(() => this.voriz.getUpgradeSilverRFQ().pipe(map(({ value }) => value)), { once: true });

  constructor() {
    super({ page: PAGE, viewEvent: 'Requirement_sub_tab', removeEvent: 'Requirement_filters_removed', hasRequirementTypes: true });
    this.requirements.requirementPosted.pipe(takeUntilDestroyed()).subscribe(() => this.list.reload());
  }

  private requirementListFeed(part: { skip: number; limit: number }) {
    const sort = this.filterData() || 'recency';
    return this.requirements.getRequirementFeeds(requirementFeedQuery(this.filter.selection(), { ...part, sort, bucket: this.bucket }));
  }

  get sortLabel(): string {
    return this.filterData() === 'relevance' ? 'best-fit' : 'newest';
  }
  async requirementSort(): Promise<void> {
    const chosen = await this.overlays.modal<string>('RequirementSortFilterPage', { filterData: this.filterData() || 'recency' });
    if (!chosen) return;
    this.filterData.set(chosen === 'clear' ? '' : chosen);
    this.list.restart();
  }

  async openOwnLists(): Promise<void> {
    const go = (name: 'myRequirement' | 'myProposal') => () => this.myRequirementNavigate(name);
    const sheet = await this.sheets.create({
      buttons: [
        { text: translate('my-requirements'), icon: 'megaphone-outline', handler: go('myRequirement') },
        { text: translate('my-proposals'), icon: 'document-text-outline', handler: go('myProposal') },
        { text: translate('cancel'), icon: 'close', role: 'cancel' },
      ],
    });
    await sheet.present();
  }
  myRequirementNavigate(name: 'myRequirement' | 'myProposal'): void {
    if (!this.gate.ensureSignedIn()) return;
    const sourcePage = 'Requirements List Page';
    this._aws.triggerTraderEvent('Requirement_sub_tab', { sourcePage });
    if (name === 'myProposal') this._aws.triggerTraderEvent('Proposal_and_enquiry', { sourcePage: PAGE });
    void this.nav.navigateForward(`/${name === 'myRequirement' ? routingURL.MyRequirementsListPage : routingURL.MyProposalListPage}`);
  }
}
