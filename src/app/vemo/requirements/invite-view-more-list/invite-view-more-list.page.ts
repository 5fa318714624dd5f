import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { PagedList } from '@app/core/paged-list';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import type { InvitableBusiness } from '../invitable-business.component';
import { RequirementActions } from '../requirement-actions';
import { BaseModule } from '@app/ui/base.module';
import { InvitableBusinessComponent } from '../invitable-business.component';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';

/** All businesses that could answer a requirement: sellers for a demand, buyers for an offer. */
@Component({
  selector: 'app-invite-view-more-list',
  imports: [BaseModule, InvitableBusinessComponent, ListFrameComponent, RefreshComponent, SearchFieldComponent],
  templateUrl: './invite-view-more-list.page.html',
})
export class InviteViewMoreListPage {
  private readonly requirements = inject(RequirementsService);
  private readonly route = inject(ActivatedRoute).snapshot.paramMap;

  readonly _id = this.route.get('id') ?? '';
  readonly type = this.route.get('type') ?? '';
  readonly fallbackPage = [routingURL.InvitePage, this._id, this.type].join('/');
  readonly list = new PagedList<InvitableBusiness>(part => this.requirements.getReqBusiness(this._id, part), 10);
  readonly actions = new RequirementActions({ page: 'Product Detail Page', hasPublicBusinesses: true });

  doRefresh(): void {
    this.list.restart();
  }
  applyFilter(text: string): void {
    this.list.searchFor(text);
  }

  profileDetail({ _id, organization_id }: InvitableBusiness): void {
    this.actions.profileDetail({ organization_id, org_detail: { _id } });
  }
}
