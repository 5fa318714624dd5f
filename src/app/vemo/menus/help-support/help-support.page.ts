import { Component, inject } from '@angular/core';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { Outside } from '@app/device/outside';
import type { Hosted } from '@app/records/hosted';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';

interface Contact {
  name: string;
  icon: string;
  title: string;
  /** The text of the row, shown instead of the contact itself. */
  text?: string;
  /** The contact; its value is empty if there is none. */
  record: LoadedRecord<Hosted<string>>;
  open(value: string): void;
}

/** Three ways to contact support: `overlays.modal('HelpSupportPage')`. */
@Component({ selector: 'app-help-support', imports: [BaseModule, SheetComponent], templateUrl: './help-support.page.html' })
export class HelpSupportPage {
  private readonly voriz = inject(VorizApiService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);
  private readonly outside = inject(Outside);

  readonly helpSupportCalendar = () => this.voriz.vorizZoltraService<string>({ type: 'ff_help_calendar' });
  readonly helpSupportWhatsapp = () => this.voriz.vorizZoltraService<string>({ type: 'ff_help_whatsapp' });
  readonly helpSupportMail = () => this.voriz.vorizZoltraService<string>({ type: 'ff_help_mail' });
  readonly helpCalendar = new LoadedRecord(this.helpSupportCalendar);
  readonly helpWhatsapp = new LoadedRecord(this.helpSupportWhatsapp);
  readonly helpMail = new LoadedRecord(this.helpSupportMail);

  readonly contacts: Contact[] = [
    {
      name: 'WhatsApp',
      icon: 'logo-whatsapp',
      title: 'write-on-whatsapp',
      record: this.helpWhatsapp,
      open: chat => this.outside.whatsapp(chat),
    },
    {
      name: 'Calendar',
      icon: 'calendar-outline',
      title: 'book-a-call',
      text: 'book-a-call-text',
      record: this.helpCalendar,
      open: address => this.outside.open(address),
    },
    {
      name: 'Mail',
      icon: 'mail-outline',
      title: 'write-an-email',
      record: this.helpMail,
      open: address => this.outside.mail(address),
    },
  ];

  get isMissing(): boolean {
    return this.contacts.every(({ record }) => !record.showLoader() && !record.value()?.value);
  }

  load(): void {
    for (const { record } of this.contacts) record.restart();
  }

  open(contact: Contact): void {
    this.helpSupportAction(contact.name);
    contact.open(contact.record.value()?.value ?? '');
  }
  dismiss(): void {
    this.helpSupportAction('Close');
    void this.overlays.close();
  }
  helpSupportAction(buttonName: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Help_support_action, { buttonName });
  }
}
