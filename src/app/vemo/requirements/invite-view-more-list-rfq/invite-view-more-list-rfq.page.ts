import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { PagedList } from '@app/core/paged-list';
import type { RequirementRecord } from '@app/records/market';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { RequirementActions } from '../requirement-actions';
import { PipeModule } from '@app/pipe.module';
import { RequirementSearchComponent } from '../requirement-search.component';

/** All requirements that match one of the user's own: offers for a demand, or demands for an offer. */
@Component({
  selector: 'app-invite-view-more-list-rfq',
  imports: [PipeModule, RequirementSearchComponent],
  templateUrl: './invite-view-more-list-rfq.page.html',
})
export class InviteViewMoreListRfqPage {
  private readonly requirements = inject(RequirementsService);
  private readonly route = inject(ActivatedRoute).snapshot.paramMap;

  readonly _id = this.route.get('id') ?? '';
  /** The type of the user's own requirement, "Buy" or "Sell". The list shows the other type. */
  readonly type = this.route.get('type') ?? '';
  readonly fallbackPage = [routingURL.InvitePage, this._id, this.type].join('/');
  readonly requirementList = new PagedList<RequirementRecord>(part => this.getrfqList(part), 4);
  private readonly options = { rows: () => this.requirementList.rows };
  /** Analytics events name the list of requirements when one is opened, and the product page for all other actions. */
  readonly visitActions = new RequirementActions({ page: 'Requirement List Page', ...this.options });
  readonly actions = new RequirementActions({ page: 'Product Detail Page', ...this.options });

  private getrfqList(part: { search: string; skip: number; limit: number }) {
    return this.requirements.getReqInviteRFQ(this._id, { ...part, type: this.type });
  }
  doRefresh(): void {
    this.requirementList.restart();
  }
  applyFilter(text: string): void {
    this.requirementList.searchFor(text);
  }
}
