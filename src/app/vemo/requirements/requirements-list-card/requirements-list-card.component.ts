import { Component, inject, input, type OnInit } from '@angular/core';
import type { Observable } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { isPublished } from '@app/core/existing-businesses';
import { PagedList } from '@app/core/paged-list';
import { preferredFirst } from '@app/core/preferred-first';
import { isOwn } from '@app/core/session';
import type { Page, Paging } from '@app/records/lists';
import type { RequirementRecord } from '@app/records/market';
import { RequirementsService } from '@app/services/requirements.service';
import { RequirementActions } from '../requirement-actions';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RequirementCardComponent } from '../requirement-card.component';

/** The filters that a parent can pass to the list. */
export interface RequirementListFilter {
  product_category?: { _id: string; category_name?: string };
  product_sub_category?: { _id: string }[];
  city?: { _id: string; city_name?: string };
  state?: { _id: string; state_name?: string };
  business_type?: string;
}

/** The requirements of a business or, without `organization_id`, those of all businesses, the best matches first. */
@Component({
  selector: 'app-requirements-list-card',
  imports: [BaseModule, ListFrameComponent, RequirementCardComponent],
  template: `
    <app-list-frame
      skeleton="card"
      [list]="list"
      [emptyTitle]="'no-requirements' | notTranslate"
      [emptyText]="'no-requirements-text' | notTranslate"
      [errorTitle]="'requirements-failed' | notTranslate"
    >
      @for (requirement of list.rows(); track requirement._id) {
        <app-requirement-card
          [requirement]="requirement"
          (opened)="requirementdetail(requirement)"
          [owner]="() => actions.profileDetail(requirement)"
          (answerTapped)="actions.answer(requirement)"
          [more]="() => actions.postActionSheet(requirement)"
        />
      }
    </app-list-frame>
  `,
})
export class RequirementsListCardComponent implements OnInit {
  readonly organization_id = input<string>();
  readonly filterData = input<RequirementListFilter>();

  private readonly auth = inject(AuthService);
  private readonly requirements = inject(RequirementsService);

  do_filter = false;
  readonly list = new PagedList<RequirementRecord>(part => this.load(part), 20);
  private readonly suitingFirst = preferredFirst<RequirementRecord>((part, apply_preference) =>
    this.requirementListFeed(part, apply_preference),
  );
  readonly actions = new RequirementActions({
    page: 'Profile Page',
    rows: () => this.list.rows,
    hasPublicSheet: true,
    hasPublicBusinesses: true,
    canOpenInactive: true,
    isBusinessPage: true,
    inviteBuyersLabel: 'Invite Buyers',
    sheetEntries: requirement => (isOwn(requirement) ? ['share', 'invite', 'copy', 'close'] : ['share', 'report', 'block']),
    onClosed: () => this.list.reload(),
  });

  ngOnInit(): void {
    const { product_category, product_sub_category, city, state, business_type } = this.filterData() ?? {};
    this.do_filter = !!(
      product_category?.category_name ||
      product_sub_category?.length ||
      city?.city_name ||
      state?.state_name ||
      business_type
    );
  }

  private load(part: Paging): Observable<Page<RequirementRecord>> {
    if (this.organization_id()) return this.getRequirementByOrg(part);
    // With a filter the list ends after the matches. Without one, all other requirements follow.
    return this.do_filter ? this.requirementListFeed(part, true) : this.suitingFirst(part);
  }
  private getRequirementByOrg({ skip, limit }: Paging): Observable<Page<RequirementRecord>> {
    return this.requirements.getRequirementByOrg(this.organization_id()!, { skip, limit });
  }
  private requirementListFeed({ skip, limit }: Paging, apply_preference: boolean): Observable<Page<RequirementRecord>> {
    const { product_category, product_sub_category, city, state } = this.filterData() ?? {};
    const narrowed = this.do_filter && {
      category: product_category?._id,
      sub_category: product_sub_category?.map(({ _id }) => _id),
      city: city?._id,
      state: state?._id,
    };
    return this.requirements.getRequirementFeeds({ skip, limit, do_filter: this.do_filter, apply_preference, ...narrowed });
  }

  /** Only signed-in users can open a requirement from this list. */
  requirementdetail(requirement: RequirementRecord): void {
    if (this.auth.hasToken() && isPublished(requirement)) this.actions.requirementdetail(requirement);
  }
}
