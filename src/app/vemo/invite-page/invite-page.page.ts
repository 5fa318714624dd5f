import { Component, inject, type OnDestroy, type OnInit } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { slug } from '@app/core/address';
import { PagedList } from '@app/core/paged-list';
import type { RequirementRecord } from '@app/records/market';
import type { BusinessDirectoryRow } from '@app/records/network';
import { AwsEventService, type EventReferences } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { ownBusiness } from '@app/services/event/own-business';
import { RequirementsService } from '@app/services/requirements.service';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { RequirementActions } from '../requirements/requirement-actions';

const PAGE = 'Requirement Invite Page';
/** The others are one tap away. */
const SHOWN = 4;

/** Finds the other side for one's own requirement: businesses to invite, and requirements that fit it. */
@Component({
  selector: 'app-invite-page',
  standalone: false,
  templateUrl: './invite-page.page.html',
  styles: '.sec:has(+ app-requirement-card) { padding-bottom: 0 }',
})
export class InvitePagePage implements OnInit, OnDestroy {
  private readonly requirements = inject(RequirementsService);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);
  private readonly nav = inject(NavController);

  readonly actions = new RequirementActions({ page: PAGE, isUnlimited: true, hasOpenBusinesses: true });
  private readonly route = inject(ActivatedRoute).snapshot.params as { id: string; type: string };
  readonly _id = this.route.id;
  readonly type = this.route.type;

  /** Sellers for who buys, buyers for who sells. */
  readonly businessList = new PagedList<BusinessDirectoryRow>(query => this.requirements.getReqBusiness(this._id, query), SHOWN);
  readonly requirementList = new PagedList<RequirementRecord>(
    query => this.requirements.getReqInviteRFQ(this._id, { ...query, type: this.type }),
    SHOWN,
  );

  ngOnInit(): void {
    this.doRefresh();
  }
  ngOnDestroy(): void {
    this.businessList.stop();
    this.requirementList.stop();
  }
  ionViewWillEnter(): void {
    this.util.getStatusBar('#fff');
    this.util.getStatusBartextDark();
    void this.actions.lookAgain();
  }
  doRefresh(): void {
    this.businessList.restart();
    this.requirementList.restart();
  }

  invited(business: BusinessDirectoryRow): void {
    const references = { ...this.references(business), requirementId: this._id };
    this._aws.triggerTraderEvent(TraderEventType.Invite_requirement_profile, null, undefined, PAGE, references);
  }
  profileDetail(business: BusinessDirectoryRow): void {
    const details = { ...ownBusiness(), sourcePage: PAGE, tabName: null };
    this._aws.triggerTraderEvent(TraderEventType.Tap_on_business_profile, details, undefined, PAGE, this.references(business));
    this.go('ProfileDetailPage', business._id, slug(business.organization_id.organization_name));
  }
  private references({ _id, organization_id }: BusinessDirectoryRow): EventReferences {
    return {
      referenceProfile: organization_id.organization_name,
      referenceProfileId: _id,
      referenceOrganizationId: organization_id._id,
    };
  }

  /** What has come in for the requirement. */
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
