import { Component, input, output } from '@angular/core';
import type { PagedList } from '@app/core/paged-list';
import type { RequirementRecord } from '@app/records/market';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import type { RequirementActions } from './requirement-actions';
import { RequirementCardComponent } from './requirement-card.component';

/** A page of requirements that have to do with something else, to be searched. */
@Component({
  selector: 'app-requirement-search',
  imports: [BaseModule, ListFrameComponent, RefreshComponent, RequirementCardComponent, SearchFieldComponent],
  host: { style: 'display: contents', '[attr.title]': 'null' },
  template: `
    <app-head [title]="title()" [home]="home()" />
    <div class="over-list"><app-search-field [text]="list().search()" (textChange)="searched.emit($event)" /></div>
    <ion-content>
      <app-refresh (pulled)="pulled.emit()" />
      <app-list-frame
        skeleton="card"
        [list]="list()"
        [empty]="'no-related-requirements' | notTranslate"
        [failed]="'requirements-failed' | notTranslate"
      >
        @for (requirement of list().rows(); track requirement._id) {
          <app-requirement-card
            [requirement]="requirement"
            (opened)="(opening() ?? actions()).requirementdetail(requirement)"
            [owner]="() => actions().profileDetail(requirement)"
            (answer)="actions().answer(requirement)"
          />
        }
      </app-list-frame>
    </ion-content>
  `,
})
export class RequirementSearchComponent {
  readonly title = input.required<string>();
  readonly home = input.required<string>();
  readonly list = input.required<PagedList<RequirementRecord>>();
  readonly actions = input.required<RequirementActions>();
  /** Where opening a requirement is reported otherwise than all else. */
  readonly opening = input<RequirementActions>();
  readonly searched = output<string>();
  readonly pulled = output<void>();
}
