import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { tap } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { Outside } from '@app/device/outside';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { HostedGuideComponent } from '@app/ui/hosted-guide.component';
import { type AfterApplication, ccRecipients } from './after-application';

/** Explains what happens after the application for credit, and whom to contact. */
@Component({
  selector: 'app-pg-badge-steps-list',
  imports: [BaseModule, HostedGuideComponent],
  styles: '.ways { display: flex; flex-wrap: wrap; gap: 8px 24px; }',
  template: `
    <app-head leave="cross" [title]="'your-credit-line' | notTranslate" [back]="() => dismiss()" />
    <ion-content>
      <app-hosted-guide #guide [load]="steps" />
      <div class="sec list" [style.display]="guide.isSettled() ? null : 'none'">
        <button type="button" (click)="navigateSuccess()">
          <ion-icon name="checkmark-circle-outline" aria-hidden="true" />
          <b class="grow">{{ 'credit-application-sent' | notTranslate }}</b>
          <ion-icon name="chevron-forward-outline" class="s go-i" aria-hidden="true" />
        </button>
      </div>
      @let desk = content();
      @if (desk?.phone_no || desk?.mail) {
        <section class="sec ways">
          @if (desk?.phone_no; as phone) {
            <button class="link" type="button" (click)="call(phone)">{{ phone }}</button>
          }
          @if (desk?.mail) {
            <button class="link" type="button" (click)="write()">{{ 'write-to-credit-desk' | notTranslate }}</button>
          }
        </section>
      }
    </ion-content>
    <app-act>
      <button class="btn line" type="button" (click)="helpPage()">{{ 'talk-to-us' | notTranslate }}</button>
      <button class="btn" type="button" (click)="dismiss()">{{ 'go-to-home' | notTranslate }}</button>
    </app-act>
  `,
})
export class PgBadgeStepsListPage {
  private readonly voriz = inject(VorizApiService);
  private readonly overlays = inject(Overlays);
  private readonly outside = inject(Outside);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  readonly content = signal<AfterApplication | undefined>(undefined);
  readonly steps = () =>
    this.voriz
      .vorizZoltraService<AfterApplication>({ type: 'Steps_After_Credit_Application' })
      .pipe(tap(({ value }) => this.content.set(value)));

  navigateSuccess(): void {
    void this.nav.navigateForward(`/${routingURL.PgDocumentSubmittedSucessfullyPage}`);
  }
  call(phone: string): void {
    this.outside.call(phone);
  }
  write(): void {
    const desk = this.content();
    if (desk) this.outside.mail(desk.mail ?? '', ccRecipients(desk));
  }
  helpPage(): void {
    this._aws.triggerTraderEvent(TraderEventType.Help_support_action, { buttonName: 'Talk To Us', sourcePage: 'Pg Badge Steps List Page' });
    void this.overlays.modal('HelpSupportPage');
  }
  dismiss(): void {
    void this.nav.navigateBack(`/${routingURL.HomePage}`);
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: 'PG Badge Steps List page', userAction: 'Tap on Close' });
  }
}
