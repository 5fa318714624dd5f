import { Component, inject, signal, type WritableSignal } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { Outside } from '@app/device/outside';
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
  value(): string | undefined;
  open(value: string): void;
}

/** Three ways to reach our people, from everywhere: `overlays.modal('HelpSupportPage')`. */
@Component({ selector: 'app-help-support', imports: [BaseModule, SheetComponent], templateUrl: './help-support.page.html' })
export class HelpSupportPage {
  private readonly voriz = inject(VorizApiService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);
  private readonly outside = inject(Outside);

  // Each is undefined until it is known, and empty when there is none.
  readonly helpCalendar = signal<string | undefined>(undefined);
  readonly helpWhatsapp = signal<string | undefined>(undefined);
  readonly helpMail = signal<string | undefined>(undefined);
  readonly error = signal<unknown>(undefined);

  readonly contacts: Contact[] = [
    {
      name: 'WhatsApp',
      icon: 'logo-whatsapp',
      title: 'write-on-whatsapp',
      value: this.helpWhatsapp,
      open: chat => this.outside.whatsapp(chat),
    },
    {
      name: 'Calendar',
      icon: 'calendar-outline',
      title: 'book-a-call',
      text: 'book-a-call-text',
      value: this.helpCalendar,
      open: address => this.outside.open(address),
    },
    {
      name: 'Mail',
      icon: 'mail-outline',
      title: 'write-an-email',
      value: this.helpMail,
      open: address => this.outside.mail(address),
    },
  ];

  get isMissing(): boolean {
    return this.contacts.every(contact => contact.value() === '');
  }

  ionViewWillEnter(): void {
    this.load();
  }

  load(): void {
    this.helpSupportCalendar();
    this.helpSupportWhatsapp();
    this.helpSupportMail();
  }
  helpSupportCalendar(): void {
    this.fetch('ff_help_calendar', this.helpCalendar);
  }
  helpSupportWhatsapp(): void {
    this.fetch('ff_help_whatsapp', this.helpWhatsapp);
  }
  helpSupportMail(): void {
    this.fetch('ff_help_mail', this.helpMail);
  }

  open(contact: Contact): void {
    this.helpSupportAction(contact.name);
    contact.open(contact.value() ?? '');
  }
  dismiss(): void {
    this.helpSupportAction('Close');
    void this.overlays.close();
  }
  helpSupportAction(buttonName: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Help_support_action, { buttonName });
  }

  private fetch(type: string, contact: WritableSignal<string | undefined>): void {
    contact.set(undefined);
    this.voriz.vorizZoltraService<string>({ type }).subscribe({
      next: answer => contact.set(answer?.value ?? ''),
      error: (error: unknown) => {
        this.error.set(error);
        contact.set('');
      },
    });
  }
}
