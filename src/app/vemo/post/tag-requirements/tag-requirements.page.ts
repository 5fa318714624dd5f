import { Component, inject, signal } from '@angular/core';
import { map } from 'rxjs';
import { PopupPage } from '@app/common/popup-page';
import { storage } from '@app/core/storage';
import { WholeList } from '@app/core/whole-list';
import type { RequirementRecord } from '@app/records/market';
import { RequirementsService } from '@app/services/requirements.service';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { RequirementCardComponent } from '@app/vemo/requirements/requirement-card.component';
import { MyRequirementsCardComponent } from '@app/vemo/requirements/my-requirements-card/my-requirements-card.component';

const FIRST = { skip: 0, limit: 50 };

/** Picks which of the business's own requirements a new post is about: `overlays.modal<RequirementRecord>('TagRequirementsPage')`. */
@Component({
  selector: 'app-tag-requirements',
  imports: [BaseModule, ListFrameComponent, MyRequirementsCardComponent, RequirementCardComponent, SearchFieldComponent, SheetComponent],
  templateUrl: './tag-requirements.page.html',
  styles: `
    .rows {
      margin: 0 -16px;
    }
  `,
})
export class TagRequirementsPage extends PopupPage {
  private readonly requirements = inject(RequirementsService);

  readonly organization = storage.record('organization');
  /** The search results. Without a search, the page lists all requirements page by page, so nothing loads here. */
  readonly tagRFQLists = new WholeList<RequirementRecord>(search =>
    this.requirements.getRequirementByOrg(this.organization?._id ?? '', { ...FIRST, search }).pipe(map(({ data }) => data)),
  ).waitForRestart();
  readonly search = signal('');

  applyFilter(search: string): void {
    this.search.set(search);
    if (search.trim()) this.tagRFQLists.searchFor(search);
    else this.tagRFQLists.stop();
  }
  selectedItem(requirement: RequirementRecord): void {
    void this.overlays.close(requirement);
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
