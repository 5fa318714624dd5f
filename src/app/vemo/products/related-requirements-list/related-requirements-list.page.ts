import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { PagedList } from '@app/core/paged-list';
import type { RequirementRecord } from '@app/records/market';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { RequirementActions } from '@app/vemo/requirements/requirement-actions';
import { PipeModule } from '@app/pipe.module';
import { RequirementSearchComponent } from '@app/vemo/requirements/requirement-search.component';

/** The current requirements for a product, from buyers and sellers. */
@Component({
  selector: 'app-related-requirements-list',
  imports: [PipeModule, RequirementSearchComponent],
  template: `
    <app-requirement-search
      [title]="'requirements-for-it' | notTranslate"
      [fallbackPage]="fallbackPage"
      [list]="requirementList"
      [actions]="actions"
      (searched)="applyFilter($event)"
      (pulled)="doRefresh()"
    />
  `,
})
export class RelatedRequirementsListPage {
  private readonly requirements = inject(RequirementsService);

  readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  readonly fallbackPage = `${routingURL.ProductDetailPage}/${this.id}`;
  readonly requirementList = new PagedList<RequirementRecord>(part => this.requirements.getProductReq(this.id, part), 10, 300);
  readonly actions = new RequirementActions({
    page: 'Related Requirement List Page',
    rows: () => this.requirementList.rows,
    hasPublicBusinesses: true,
  });

  doRefresh(): void {
    this.requirementList.restart();
  }
  applyFilter(text: string): void {
    this.requirementList.searchFor(text);
  }
}
