import { Component, inject } from '@angular/core';
import { Loaded } from '@app/core/loaded';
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
  /** What the row says in place of the contact itself. */
  text?: string;
  /** Empty when there is none. */
  of: Loaded<Hosted<string>>;
  open(value: string): void;
}

/** Three ways to reach our people, from everywhere: `overlays.modal('HelpSupportPage')`. */
@Component({ selector: 'app-help-support', imports: [BaseModule, SheetComponent], templateUrl: './help-support.page.html' })
export class HelpSupportPage {
  private readonly voriz = inject(VorizApiService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);
  private readonly outside = inject(Outside);

  readonly helpSupportCalendar = () => this.voriz.vorizZoltraService<string>({ type: 'ff_help_calendar' });
  readonly helpSupportWhatsapp = () => this.voriz.vorizZoltraService<string>({ type: 'ff_help_whatsapp' });
  readonly helpSupportMail = () => this.voriz.vorizZoltraService<string>({ type: 'ff_help_mail' });
  readonly helpCalendar = new Loaded(this.helpSupportCalendar);
  readonly helpWhatsapp = new Loaded(this.helpSupportWhatsapp);
  readonly helpMail = new Loaded(this.helpSupportMail);

  readonly contacts: Contact[] = [
    {
      name: 'WhatsApp',
      icon: 'logo-whatsapp',
      title: 'write-on-whatsapp',
      of: this.helpWhatsapp,
      open: chat => this.outside.whatsapp(chat),
    },
    {
      name: 'Calendar',
      icon: 'calendar-outline',
      title: 'book-a-call',
      text: 'book-a-call-text',
      of: this.helpCalendar,
      open: address => this.outside.open(address),
    },
    {
      name: 'Mail',
      icon: 'mail-outline',
      title: 'write-an-email',
      of: this.helpMail,
      open: address => this.outside.mail(address),
    },
  ];

  get isMissing(): boolean {
    return this.contacts.every(({ of }) => !of.showLoader() && !of.value()?.value);
  }

  load(): void {
    for (const { of } of this.contacts) of.restart();
  }

  open(contact: Contact): void {
    this.helpSupportAction(contact.name);
    contact.open(contact.of.value()?.value ?? '');
  }
  dismiss(): void {
    this.helpSupportAction('Close');
    void this.overlays.close();
  }
  helpSupportAction(buttonName: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Help_support_action, { buttonName });
  }
}
