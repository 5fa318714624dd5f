import { Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { PagedList } from '@app/core/paged-list';
import type { RequirementRecord } from '@app/records/market';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { RequirementActions } from '@app/vemo/requirements/requirement-actions';
import { requirementFeedQuery } from '@app/vemo/requirements/requirement-feed';
import { NO_FILTER } from '@app/ui/filter-kinds';
import { ListEndComponent } from '@app/ui/list-end.component';
import { PipeModule } from '@app/pipe.module';
import { RequirementCardComponent } from '@app/vemo/requirements/requirement-card.component';
import { RetryComponent } from '@app/ui/retry.component';
import { SkeletonComponent } from '@app/ui/skeleton.component';

/** Requirements to swipe through, by default the best matches for the business first. Hidden if there are none. */
@Component({
  selector: 'app-trending-demands-card-slide',
  imports: [ListEndComponent, PipeModule, RequirementCardComponent, RetryComponent, SkeletonComponent],
  host: { '[class.sec]': '!requirementList.isEmpty' },
  /* As tall as a card with its button. */
  styles: 'app-skeleton { min-height: 268px; }',
  templateUrl: './trending-demands-card-slide.component.html',
})
export class TrendingDemandsCardSlideComponent {
  private readonly requirements = inject(RequirementsService);
  private readonly nav = inject(NavController);

  readonly type = input<'All' | 'Silver'>('All');
  readonly filter = input(NO_FILTER);
  /** The key to sort by. */
  readonly filterData = input('');

  readonly requirementList = new PagedList<RequirementRecord>(part => this.requirementListFeed(part), 5);
  readonly actions = new RequirementActions({ page: 'Requirement List Page', rows: () => this.requirementList.rows });

  private requirementListFeed(part: { skip: number; limit: number }) {
    const sort = this.filterData() || 'relevance';
    return this.requirements.getRequirementFeeds(requirementFeedQuery(this.filter(), { ...part, sort, bucket: this.type() }));
  }

  seeAll(): void {
    void this.nav.navigateForward(`/${routingURL.RequirementsListPage}`);
  }
}
