import { Component, inject, linkedSignal, type OnInit, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { WholeList } from '@app/core/whole-list';
import type { Guide, Question } from '@app/records/hosted';
import type { ServiceDefinitionRecord } from '@app/records/services';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { ServiceWays } from '../my-services/service-ways';
import { BaseModule } from '@app/ui/base.module';
import { GuideComponent } from '@app/ui/guide.component';
import { HelpComponent } from '@app/ui/help.component';
import { QuestionsComponent } from '@app/ui/questions.component';
import { RetryComponent } from '@app/ui/retry.component';
import { ServiceRowsComponent } from '../my-services/service-rows.component';

const PAGE = { sourcePage: 'Service Form Page' };

type Audience = 'importer' | 'exporter';
/** A guide whose steps lead to where they are done. */
type Details = Omit<Guide, 'steps'> & { steps: (NonNullable<Guide['steps']>[number] & { page_id?: string; button_name?: string })[] };

/** How trading here works, for buyers and sellers, with the people and services that help. */
@Component({
  selector: 'app-services-form',
  imports: [BaseModule, GuideComponent, HelpComponent, QuestionsComponent, RetryComponent, ServiceRowsComponent],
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
export class ServicesFormPage implements OnInit {
  private readonly voriz = inject(VorizApiService);
  private readonly orders = inject(OrdersService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly gate = inject(UsageGate);
  private readonly _aws = inject(AwsEventService);

  readonly ways = new ServiceWays('Service Form Page');
  readonly types: readonly Audience[] = ['importer', 'exporter'];
  readonly type = signal<Audience>('importer');
  readonly guides = signal<Partial<Record<Audience, Guide>>>({});
  /** Those that did not load. */
  readonly missing = signal<readonly Audience[]>([]);
  readonly details = signal<Details | undefined>(undefined);
  readonly questions = signal<readonly Question[]>([]);
  readonly error = signal<unknown>(undefined);
  /** Loads once somebody wants to see them. */
  readonly services = new WholeList<ServiceDefinitionRecord>(() => this.orders.serviceConfig({ skip: 0, limit: 10 }));
  readonly isShowingServices = signal(false);
  readonly partners = [
    ['freight', 'freight-partners'],
    ['inspection', 'inspection-partners'],
    ['lenders', 'lending-partners'],
  ] as const;

  /** All that is long has come once, or will not: what stands below it has its place. */
  readonly isWhole = linkedSignal<boolean, boolean>({
    source: () => !!(this.details() || this.error()) && this.types.every(type => this.guides()[type] || this.missing().includes(type)),
    computation: (isWhole, before) => isWhole || !!before?.value,
  });

  ngOnInit(): void {
    this.load();
  }

  load(): void {
    this.error.set(undefined);
    const ignore = () => undefined;
    this.voriz.faqsList('zoltra_faq').subscribe({ next: ({ value }) => this.questions.set(value), error: ignore });
    for (const type of this.types) this.loadGuide(type);
    this.voriz.getHowitWorksDetail<Details>('zoltra-global').subscribe({
      next: ({ value }) => this.details.set(value),
      error: (failure: unknown) => this.error.set(failure),
    });
  }
  loadGuide(type: Audience): void {
    this.missing.update(missing => missing.filter(other => other !== type));
    this.voriz.getHowitWorks(type === 'importer' ? 'home' : type).subscribe({
      next: ({ value }) => this.guides.update(guides => ({ ...guides, [type]: value })),
      error: () => this.missing.update(missing => [...missing, type]),
    });
  }
  serviceConfig(): void {
    this.isShowingServices.set(true);
    this.services.restart();
  }

  moreDetail(page: string, buttonName: string | null = null): void {
    if (!this.gate.isSignedIn()) return;
    this._aws.triggerTraderEvent(TraderEventType.Initiate_trade_detail, { buttonName });
    if (page === 'create-rfq') void this.createRequirement();
    else void this.nav.navigateForward(page);
  }
  async createRequirement(): Promise<void> {
    if (!this.gate.isSignedIn()) return;
    this._aws.triggerTraderEvent(TraderEventType.Add_requirements_CTA, PAGE);
    await this.overlays.modal('RequirementsCreatePage', { data: { disableTitle: false } });
    this.util.getBucketDetails();
  }
  partner(slideType: string): void {
    if (this.gate.isSignedIn()) void this.nav.navigateForward([`/${routingURL.ServicePartnerPage}`, slideType]);
  }
}
