import { Component, input, output } from '@angular/core';
import type { PagedList } from '@app/core/paged-list';
import type { RequirementRecord } from '@app/records/market';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import type { RequirementActions } from './requirement-actions';
import { RequirementCardComponent } from './requirement-card.component';

/** A page with a searchable list of requirements. */
@Component({
  selector: 'app-requirement-search',
  imports: [BaseModule, ListFrameComponent, RefreshComponent, RequirementCardComponent, SearchFieldComponent],
  host: { style: 'display: contents' },
  template: `
    <app-head [title]="title()" [fallbackPage]="fallbackPage()" />
    <div class="over-list"><app-search-field [text]="list().search()" (textChange)="searched.emit($event)" /></div>
    <ion-content>
      <app-refresh (pulled)="pulled.emit()" />
      <app-list-frame
        skeleton="card"
        [list]="list()"
        [emptyTitle]="'no-related-requirements' | notTranslate"
        [errorTitle]="'requirements-failed' | notTranslate"
      >
        @for (requirement of list().rows(); track requirement._id) {
          <app-requirement-card
            [requirement]="requirement"
            (opened)="(visitActions() ?? actions()).requirementdetail(requirement)"
            [owner]="() => actions().profileDetail(requirement)"
            (answerTapped)="actions().answer(requirement)"
          />
        }
      </app-list-frame>
    </ion-content>
  `,
})
export class RequirementSearchComponent {
  readonly title = input.required<string>();
  readonly fallbackPage = input.required<string>();
  readonly list = input.required<PagedList<RequirementRecord>>();
  readonly actions = input.required<RequirementActions>();
  /** Replaces `actions` for opening a requirement, where that needs a different analytics event. */
  readonly visitActions = input<RequirementActions>();
  readonly searched = output<string>();
  readonly pulled = output<void>();
}
