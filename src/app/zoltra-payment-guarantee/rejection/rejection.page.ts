import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { Outside } from '@app/device/outside';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { RetryComponent } from '@app/ui/retry.component';
import { type AfterApplication, ccRecipients } from '../pg-badge-steps-list/after-application';

/** Says that a partner abroad has rejected the application for credit. */
@Component({
  selector: 'app-rejection',
  imports: [BaseModule, RetryComponent],
  styles: 'app-head { --ion-toolbar-background: #ffeff0; background: #ffeff0; }',
  template: `
    <app-head [title]="'your-credit-line' | notTranslate" />
    <ion-content>
      <section class="sec">
        <h1>{{ 'partner-said-no' | notTranslate }}</h1>
        <p>{{ 'partner-said-no-text' | notTranslate }}</p>
        @if (mailLink.value()?.mail) {
          <button class="link" type="button" (click)="write()">{{ 'write-to-credit-desk' | notTranslate }}</button>
        } @else if (mailLink.error()) {
          <app-retry (retry)="mailLink.reload()" />
        }
      </section>
    </ion-content>
    <app-act>
      <button class="btn" type="button" (click)="navigateToHome()">{{ 'go-to-home' | notTranslate }}</button>
    </app-act>
  `,
})
export class RejectionPage {
  private readonly voriz = inject(VorizApiService);
  private readonly outside = inject(Outside);
  private readonly nav = inject(NavController);
  readonly mailLink = new LoadedRecord(() =>
    this.voriz.vorizZoltraService<AfterApplication>({ type: 'Steps_After_Credit_Application' }).pipe(map(({ value }) => value)),
  );

  write(): void {
    const desk = this.mailLink.value();
    if (desk) this.outside.mail(desk.mail ?? '', ccRecipients(desk));
  }
  navigateToHome(): void {
    void this.nav.navigateBack(`/${routingURL.HomePage}`);
  }
}
