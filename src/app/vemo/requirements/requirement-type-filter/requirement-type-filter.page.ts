import { Component, computed, input, linkedSignal } from '@angular/core';
import { PopupPage } from '@app/common/popup-page';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { BaseModule } from '@app/ui/base.module';
import { REQUIREMENT_TYPES } from '@app/ui/market-filter';

/** Lets the user choose whether a list shows demands, offers or both. Closes with an array that holds the chosen name. */
@Component({ selector: 'app-requirement-type-filter', imports: [BaseModule], templateUrl: './requirement-type-filter.page.html' })
export class RequirementTypeFilterPage extends PopupPage {
  /** The choice with which the page opens. */
  readonly selected_ReqType = input<string[]>([]);
  /** The choice that the user has made here. */
  readonly selected_reqType = linkedSignal(() => this.selected_ReqType());
  readonly radioValue = computed(() => this.selected_reqType()[0]);

  readonly types = REQUIREMENT_TYPES;

  selectReqType(name: string): void {
    this.selected_reqType.set([name]);
  }
  select_req_type(): void {
    this.report(TraderEventType.Requirement_filters_applied);
    void this.overlays.close(this.selected_reqType());
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
