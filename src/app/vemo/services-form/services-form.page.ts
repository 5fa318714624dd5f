import { Component, computed, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { WholeList } from '@app/core/whole-list';
import type { Guide } from '@app/records/hosted';
import type { ServiceDefinitionRecord } from '@app/records/services';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { ServiceNavigation } from '../my-services/service-navigation';
import { BaseModule } from '@app/ui/base.module';
import { GuideComponent } from '@app/ui/guide.component';
import { HelpComponent } from '@app/ui/help.component';
import { QuestionsComponent } from '@app/ui/questions.component';
import { ServiceRowsComponent } from '../my-services/service-rows.component';

const EVENT_DETAILS = { sourcePage: 'Service Form Page' };

type Audience = 'importer' | 'exporter';
/** A guide whose steps have links to the pages where they are done. */
type Details = Omit<Guide, 'steps'> & { steps: (NonNullable<Guide['steps']>[number] & { page_id?: string; button_name?: string })[] };

/** Explains how trading works for buyers and sellers, with services and partners that help. */
@Component({
  selector: 'app-services-form',
  imports: [BaseModule, GuideComponent, HelpComponent, QuestionsComponent, ServiceRowsComponent],
  templateUrl: './services-form.page.html',
  styles: `
    .line {
      margin-top: 20px;
    }
    .seg {
      margin-bottom: 16px;
    }
    .link {
      text-align: start;
      overflow-wrap: anywhere;
    }
  `,
})
export class ServicesFormPage {
  private readonly voriz = inject(VorizApiService);
  private readonly orders = inject(OrdersService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly gate = inject(UsageGate);
  private readonly _aws = inject(AwsEventService);

  readonly navigation = new ServiceNavigation('Service Form Page');
  readonly types: readonly Audience[] = ['importer', 'exporter'];
  readonly type = signal<Audience>('importer');
  readonly guides = { importer: this.loadGuide('home'), exporter: this.loadGuide('exporter') };
  readonly details = new LoadedRecord(() => this.voriz.getHowitWorksDetail<Details>('zoltra-global').pipe(map(({ value }) => value)));
  readonly questions = new LoadedRecord(() => this.voriz.faqsList('zoltra_faq').pipe(map(({ value }) => value)));
  /** Loads once the user opens the list. */
  readonly services = new WholeList<ServiceDefinitionRecord>(() => this.orders.serviceConfig({ skip: 0, limit: 10 })).waitForRestart();
  readonly isShowingServices = signal(false);
  readonly partners = [
    { type: 'freight', title: 'freight-partners' },
    { type: 'inspection', title: 'inspection-partners' },
    { type: 'lenders', title: 'lending-partners' },
  ];

  /** Whether all guides have loaded or failed, so that nothing below them moves any more. */
  readonly areGuidesSettled = computed(() => [this.details, ...Object.values(this.guides)].every(part => part.isSettled()));

  private loadGuide(type: string): LoadedRecord<Guide> {
    return new LoadedRecord(() => this.voriz.getHowitWorks(type).pipe(map(({ value }) => value)));
  }
  serviceConfig(): void {
    this.isShowingServices.set(true);
    this.services.restart();
  }

  moreDetail(page: string, buttonName: string | null = null): void {
    if (!this.gate.ensureSignedIn()) return;
    this._aws.triggerTraderEvent(TraderEventType.Initiate_trade_detail, { buttonName });
    if (page === 'create-rfq') void this.createRequirement();
    else void this.nav.navigateForward(page);
  }
  async createRequirement(): Promise<void> {
    if (!(await this.gate.allows('create_rfq'))) return;
    this._aws.triggerTraderEvent(TraderEventType.Add_requirements_CTA, EVENT_DETAILS);
    await this.overlays.modal('RequirementsCreatePage', { data: { disableTitle: false } });
    this.util.getBucketDetails();
  }
  partner(slideType: string): void {
    if (this.gate.ensureSignedIn()) void this.nav.navigateForward([`/${routingURL.ServicePartnerPage}`, slideType]);
  }
}
