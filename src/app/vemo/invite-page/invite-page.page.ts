import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { slug } from '@app/core/address';
import { PagedList } from '@app/core/paged-list';
import type { RequirementRecord } from '@app/records/market';
import type { BusinessDirectoryRow } from '@app/records/network';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { RequirementsService } from '@app/services/requirements.service';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { RequirementActions } from '../requirements/requirement-actions';
import { BaseModule } from '@app/ui/base.module';
import { InvitableBusinessComponent } from '../requirements/invitable-business.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { RequirementCardComponent } from '../requirements/requirement-card.component';
import { RetryComponent } from '@app/ui/retry.component';

const PAGE = 'Requirement Invite Page';
/** The number of rows in each list; a button leads to the rest. */
const VISIBLE_ROWS = 4;

/** Finds partners for the user's requirement: businesses to invite, and matching requirements. */
@Component({
  selector: 'app-invite-page',
  imports: [BaseModule, InvitableBusinessComponent, RefreshComponent, RequirementCardComponent, RetryComponent],
  templateUrl: './invite-page.page.html',
  styles: '.sec:has(+ app-requirement-card) { padding-bottom: 0 }',
})
export class InvitePagePage {
  private readonly requirements = inject(RequirementsService);
  private readonly _aws = inject(AwsEventService);
  private readonly nav = inject(NavController);

  readonly actions = new RequirementActions({
    page: PAGE,
    rows: () => this.requirementList.rows,
    hasPublicBusinesses: true,
  });
  private readonly params = inject(ActivatedRoute).snapshot.params as { id: string; type: string };
  readonly _id = this.params.id;
  readonly type = this.params.type;
  readonly myRequirementsPage = routingURL.MyRequirementsListPage;

  /** Sellers for a buying requirement, buyers for a selling one. */
  readonly businessList = new PagedList<BusinessDirectoryRow>(query => this.requirements.getReqBusiness(this._id, query), VISIBLE_ROWS);
  readonly requirementList = new PagedList<RequirementRecord>(
    query => this.requirements.getReqInviteRFQ(this._id, { ...query, type: this.type }),
    VISIBLE_ROWS,
  );

  doRefresh(): void {
    this.businessList.restart();
    this.requirementList.restart();
  }

  reportInvitation(): void {
    this._aws.triggerTraderEvent(TraderEventType.Invite_requirement_profile);
  }
  profileDetail(business: BusinessDirectoryRow): void {
    this._aws.triggerTraderEvent(TraderEventType.Tap_on_business_profile, { sourcePage: PAGE });
    this.go('ProfileDetailPage', business._id, slug(business.organization_id.organization_name));
  }

  /** Opens the responses to the requirement. */
  myRequirement(): void {
    this.go(this.type === 'Buy' ? 'MyRequirementsDetailPage' : 'MyRequirementEnquiryPage', this._id);
  }
  seeAll(page: 'InviteViewMoreListPage' | 'InviteViewMoreListRfqPage'): void {
    this.go(page, this._id, this.type);
  }
  private go(page: RouteKey, ...parts: string[]): void {
    void this.nav.navigateForward([`/${routingURL[page]}`, ...parts]);
  }
}
