import { Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { businessPage } from '@app/core/address';
import { PopupPage } from '@app/common/popup-page';
import { PagedList } from '@app/core/paged-list';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import type { InvitableBusiness } from '../invitable-business.component';
import { InvitableBusinessComponent } from '../invitable-business.component';

/** The businesses that suit a requirement best. One tap invites a business to answer it. */
@Component({
  selector: 'app-recommended-sellers',
  imports: [BaseModule, InvitableBusinessComponent, ListFrameComponent, RefreshComponent],
  templateUrl: './recommended-sellers.page.html',
})
export class RecommendedSellersPage extends PopupPage {
  readonly requirement_id = input('');

  private readonly requirements = inject(RequirementsService);
  private readonly nav = inject(NavController);

  readonly recommendedProfile = new PagedList<InvitableBusiness>(part => this.getRecommended(part), 10);

  private getRecommended({ skip, limit }: { skip: number; limit: number }) {
    return this.requirements.getRecommendedProfile(this.requirement_id(), { skip, limit });
  }
  doRefresh(): void {
    this.recommendedProfile.restart();
  }

  async profileDetail(id: string, name: string): Promise<void> {
    await this.nav.navigateForward(businessPage(id, name));
    this.dismiss();
  }
  async done(): Promise<void> {
    await this.nav.navigateForward([`/${routingURL.RequirementDetailPage}`, this.requirement_id()]);
    this.dismiss();
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
