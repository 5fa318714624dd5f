import { Component } from '@angular/core';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';
import { RequirementSortFilterPage } from '../requirement-sort-filter/requirement-sort-filter.page';

/** Lets the user choose how the proposals for a requirement are sorted. */
@Component({
  selector: 'app-proposal-filter',
  imports: [BaseModule, SheetComponent],
  templateUrl: '../../requirements/requirement-sort-filter/requirement-sort-filter.page.html',
})
export class ProposalFilterPage extends RequirementSortFilterPage {
  override readonly options = ['recency', 'price', 'delivery'].map(key => ({ key, word: `proposals-by-${key}` }));
}
