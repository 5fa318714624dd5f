import { Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { SuccessComponent } from '@app/ui/success.component';

/** Confirms that a requirement was posted, and offers to invite businesses to answer it. */
@Component({
  selector: 'app-rfq-succesfully',
  imports: [PipeModule, SuccessComponent],
  template: `<app-success
    [title]="'congratulations' | notTranslate"
    [text]="'your-demand-created-successfully' | notTranslate"
    [buttonText]="inviteLabel"
    (go)="inviteDetail()"
    [close]="() => requirementDetail()"
  >
    @if (inviteLabel) {
      <p>{{ 'invite-or-go-on' | notTranslate }}</p>
    }
  </app-success>`,
})
export class RfqSuccesfullyPage {
  readonly _id = input('');
  readonly type = input<string>();

  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly util = inject(UtilService);

  get inviteLabel(): string {
    const type = this._id() && this.type();
    if (type === 'Buy') return translate('invite-exporters');
    return type === 'Sell' ? translate('invite-importers') : '';
  }

  /** The new requirement has reduced the allowance of the tier, so the stored allowance is refreshed. */
  ionViewWillLeave(): void {
    this.util.getBucketDetails();
  }

  inviteDetail(): Promise<void> {
    return this.go('InvitePage', this._id(), this.type());
  }
  requirementDetail(): Promise<void> {
    if (!this._id()) return this.go('MyRequirementsListPage');
    return this.go(this.type() === 'Sell' ? 'MyRequirementEnquiryPage' : 'MyRequirementsDetailPage', this._id());
  }
  private async go(page: RouteKey, ...parts: unknown[]): Promise<void> {
    await this.nav.navigateForward([`/${routingURL[page]}`, ...parts]);
    this.overlays.closeAll();
  }
}
