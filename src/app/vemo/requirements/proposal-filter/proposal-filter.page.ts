import { Component } from '@angular/core';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';
import { RequirementSortFilterPage } from '../requirement-sort-filter/requirement-sort-filter.page';

/** In which order the proposals for a requirement come. */
@Component({
  selector: 'app-proposal-filter',
  imports: [BaseModule, SheetComponent],
  templateUrl: '../../requirements/requirement-sort-filter/requirement-sort-filter.page.html',
})
export class ProposalFilterPage extends RequirementSortFilterPage {
  override readonly options = ['recency', 'price', 'delivery'].map(key => ({ key, word: `proposals-by-${key}` }));
}
