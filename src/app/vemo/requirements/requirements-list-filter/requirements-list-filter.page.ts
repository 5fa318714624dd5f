import { Component, inject, input } from '@angular/core';
import { AuthService } from '@app/auth/auth.service';
import { PopupPage } from '@app/common/popup-page';
import { BaseModule } from '@app/ui/base.module';
import type { FilterChip, MarketFilter } from '@app/ui/market-filter';

/** All filters of a list of requirements on one page. Each choice applies at once. */
@Component({ selector: 'app-requirements-list-filter', imports: [BaseModule], templateUrl: './requirements-list-filter.page.html' })
export class RequirementsListFilterPage extends PopupPage {
  readonly filter = input.required<MarketFilter>();
  private readonly auth = inject(AuthService);

  async choose(chip: FilterChip): Promise<void> {
    // The login must not open below this page.
    if (!this.auth.hasToken() && chip.kind !== 'requirement_type') await this.overlays.close();
    await this.filter().tap(chip);
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
