import { Component, inject, input } from '@angular/core';
import { findTranslated } from '@app/common/list-search';
import { PopupPage } from '@app/common/popup-page';
import { PagedList } from '@app/core/paged-list';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import type { State } from '@app/records/lists';
import { WebService } from '@app/services/web.service';
import { PickerComponent } from '@app/ui/picker.component';

/** Lets the user choose a state of the country: `overlays.modal<State>('StateListPage', { countryId })`. */
@Component({ selector: 'app-state-list', imports: [PickerComponent, PipeModule], templateUrl: './state-list.page.html' })
export class StateListPage extends PopupPage {
  readonly countryId = input<string>();

  private readonly web = inject(WebService);

  readonly stateList = new PagedList<State>(
    findTranslated(
      query => this.web.getState(query, this.countryId()),
      state => state.state_name,
    ),
    500,
  );
  readonly name = (state: State): string => translate(state.state_name);

  selectState(state: State): void {
    this.reportPopUp('State List Page', `selected ${state.state_name} `);
    void this.overlays.close(state);
  }

  dismiss(): void {
    this.reportPopUp('State List Page');
    void this.overlays.close();
  }
}
