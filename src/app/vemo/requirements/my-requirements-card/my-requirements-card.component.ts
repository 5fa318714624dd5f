import { Component, inject, input, type OnChanges, output, type SimpleChanges } from '@angular/core';
import { isPublished } from '@app/core/existing-businesses';
import { PagedList } from '@app/core/paged-list';
import { isOwn } from '@app/core/session';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { RequirementRecord } from '@app/records/market';
import { RequirementsService } from '@app/services/requirements.service';
import { RequirementActions } from '../requirement-actions';
import { BaseModule } from '@app/ui/base.module';
import { ListEndComponent } from '@app/ui/list-end.component';
import { RequirementCardComponent } from '../requirement-card.component';

const LIMIT = 10;

/**
 * The requirements of the user's own business. With `fromPage="tagRequirements"` the user picks the one that a post is about, and
 * `selectedRfq` emits it.
 */
@Component({
  selector: 'app-my-requirements-card',
  imports: [BaseModule, ListEndComponent, RequirementCardComponent],
  templateUrl: './my-requirements-card.component.html',
  styles: `
    .ended {
      padding: 0 16px 4px;
      border-bottom: 1px solid var(--zg-off-mark);
    }
    .req:has(+ .ended) {
      border: 0;
      padding-bottom: 0;
    }
  `,
})
export class MyRequirementsCardComponent implements OnChanges {
  private readonly requirements = inject(RequirementsService);

  readonly fromPage = input('');
  /** By default the user's own business. */
  readonly organization = input<{ _id: string }>();
  readonly search = input('');
  readonly category = input('');
  readonly sub_category = input('');
  readonly selectedRfq = output<RequirementRecord>();

  readonly isOwn = isOwn;
  readonly isActive = isPublished;
  readonly actions = new RequirementActions({
    page: 'My Requirement List Page',
    rows: () => this.requirementList.rows,
    isOwnList: true,
    hasPublicSheet: true,
    hasPublicBusinesses: true,
    sheetEntries: requirement => (isOwn(requirement) ? ['invite', 'copy', 'close'] : ['share', 'report', 'block']),
    deleteQuestion: {
      title: translate('Delete Demand'),
      text: translate('Are you sure, Do you want to delete this Demand? '),
      yes: translate('delete'),
    },
    onClosed: () => this.requirementList.reload(),
    onDeleted: () => this.requirementList.reload(),
    // Whoever has just posted their first requirement isn't told that they have none.
    onFormClosed: () => (this.requirementList.isEmpty ? this.requirementList.restart() : this.requirementList.reload()),
  });
  readonly requirementList = new PagedList<RequirementRecord>(({ skip, limit }) => this.load(skip, limit), LIMIT);

  ngOnChanges(changes: SimpleChanges): void {
    if (Object.values(changes).some(change => !change.firstChange)) this.requirementList.restart();
  }

  private load(skip: number, limit: number) {
    const search = this.search();
    const filter = { category: [this.category()], sub_category: [this.sub_category()] };
    if (this.isTagging) return this.requirements.getRequirement('mine', { skip, limit, search, ...filter });
    const { _id = '' } = this.organization() ?? storage.record('organization') ?? {};
    return this.requirements.getRequirementByOrg(_id, { skip, limit, search });
  }
  canDelete(requirement: RequirementRecord): boolean {
    return isOwn(requirement) && requirement.status === 'Closed' && isPublished(requirement);
  }
  get isTagging(): boolean {
    return this.fromPage() === 'tagRequirements';
  }
}
