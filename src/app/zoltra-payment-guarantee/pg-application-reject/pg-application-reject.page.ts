import { Component, inject } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { PageExit } from '@app/core/page-exit';
import type { Guide } from '@app/records/hosted';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { HostedGuideComponent } from '@app/ui/hosted-guide.component';

/** Explains why a lender has rejected an application, and whom to contact. */
@Component({
  selector: 'app-pg-application-reject',
  imports: [BaseModule, HostedGuideComponent],
  styles: '.no { display: block; margin: 16px; border-radius: var(--zg-r-l); background: var(--zg-bad-tint); }',
  template: `
    <app-head [title]="'your-credit-line' | notTranslate" [back]="() => dismiss()" />
    <ion-content><app-hosted-guide class="no" [load]="pgRejected" /></ion-content>
    <app-act>
      <button class="btn" type="button" (click)="helpPage()">{{ 'talk-to-us' | notTranslate }}</button>
    </app-act>
  `,
})
export class PgApplicationRejectPage {
  private readonly voriz = inject(VorizApiService);
  private readonly overlays = inject(Overlays);
  private readonly exit = new PageExit();
  readonly pgRejected = () => this.voriz.vorizZoltraService<Guide>({ type: 'Payment_Guarantee_Rejection_Page' });

  helpPage(): void {
    void this.overlays.modal('HelpSupportPage');
  }
  dismiss(): void {
    void this.exit.leave();
  }
}
