import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import type { Vendor } from '@app/records/services';
import { Outside } from '@app/device/outside';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { RefreshComponent } from '@app/ui/refresh.component';

const EVENT_DETAILS = { sourcePage: 'Vendor List' };

/** The contacts of one vendor of trade services, such as a forwarder. */
@Component({
  selector: 'app-vendor-list',
  imports: [BaseModule, RefreshComponent],
  template: `<app-head [title]="vendor.value()?.company_name ?? ('vendor' | notTranslate)" [fallbackPage]="myServicesPage" />
    <ion-content>
      <app-refresh (pulled)="vendor.restart()" />
      @if (vendor.value(); as vendor) {
        <section class="sec">
          <p class="dim">{{ 'talk-to-the-vendor' | notTranslate }}</p>
        </section>
        @for (contact of vendor.contacts; track $index) {
          <section class="sec">
            <h2>{{ contact.name }}</h2>
            <div class="list">
              @if (contact.phone_number) {
                <button type="button" (click)="dialPhone(contact)">
                  <ion-icon name="call-outline" aria-hidden="true" />
                  <b class="grow">{{ contact.phone_number }}</b>
                </button>
              }
              @if (contact.email) {
                <button type="button" (click)="profileEmail(contact)">
                  <ion-icon name="mail-outline" aria-hidden="true" />
                  <b class="grow">{{ contact.email }}</b>
                </button>
              }
            </div>
          </section>
        }
      } @else {
        <app-awaited [record]="vendor" [errorTitle]="'contacts-did-not-load' | notTranslate" [listPage]="myServicesPage" />
      }
    </ion-content>`,
  styles: '.grow { overflow-wrap: anywhere; }',
})
export class VendorListPage {
  private readonly orders = inject(OrdersService);
  private readonly outside = inject(Outside);
  private readonly _aws = inject(AwsEventService);
  private readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';

  readonly vendor = new LoadedRecord(() => this.orders.getVendorDetail(this.id).pipe(map(({ data }) => data)));
  readonly myServicesPage = routingURL.MyServiceListPage;

  dialPhone({ phone_number }: Vendor['contacts'][number]): void {
    this.outside.call(phone_number);
    this._aws.triggerTraderEvent(TraderEventType.Tap_on_phone, EVENT_DETAILS);
  }
  profileEmail({ email }: Vendor['contacts'][number]): void {
    this.outside.mail(email);
    this._aws.triggerTraderEvent(TraderEventType.Tap_on_email, EVENT_DETAILS);
  }
}
