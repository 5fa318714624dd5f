import { Component, inject, model, type OnDestroy, type OnInit, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Subscription } from 'rxjs';
import { Latest } from '@app/core/latest';
import { storage } from '@app/core/storage';
import { WayOut } from '@app/core/way-out';
import { Outside } from '@app/device/outside';
import type { Hosted, PhoneContact, Question } from '@app/records/hosted';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { QuestionsComponent } from '@app/ui/questions.component';

/** What people ask about one subject, answered for the country of the business. Forms open it over themselves. */
@Component({
  selector: 'app-upgrade-silver-faq',
  imports: [BaseModule, QuestionsComponent],
  templateUrl: './upgrade-silver-faq.page.html',
  styleUrl: './upgrade-silver-faq.page.scss',
})
export class UpgradeSilverFaqPage implements OnInit, OnDestroy {
  private readonly voriz = inject(VorizApiService);
  private readonly outside = inject(Outside);
  private readonly watches = new Subscription();
  private readonly asked = new Latest();

  readonly faq_type = model('');
  readonly way = new WayOut();
  organization = storage.record('organization');
  readonly faq_List = signal<Hosted<Question[]> | undefined>(undefined);
  readonly error = signal<unknown>(undefined);
  /** Whom to call about the wallet. */
  readonly defaultNumber = signal('');

  constructor() {
    const query = inject(ActivatedRoute).queryParamMap;
    this.watches.add(query.subscribe(asked => this.faq_type.set(asked.get('faq_type') ?? this.faq_type())));
  }
  ngOnInit(): void {
    if (this.faq_type() === 'Payments_faqs') this.loadNumber();
  }
  private loadNumber(): void {
    this.watches.add(
      this.voriz.vorizZoltraService<PhoneContact>({ type: 'zoltra_pay_help' }).subscribe({
        next: help => this.defaultNumber.set(help?.value?.phone_no ?? ''),
        error: () => undefined,
      }),
    );
  }
  ngOnDestroy(): void {
    this.watches.unsubscribe();
  }

  ionViewWillEnter(): void {
    this.organization = storage.record('organization');
    this.load();
  }
  load(): void {
    this.error.set(undefined);
    this.asked.stop();
    const country_id = this.organization?.organization_country?._id;
    this.asked.run = this.voriz.getPaymentGuaranteePrograms<Question[]>({ type: this.faq_type(), country_id }).subscribe({
      next: answer => this.faq_List.set(answer),
      error: (error: unknown) => this.error.set(error),
    });
  }

  call(): void {
    this.outside.call(this.defaultNumber());
  }
}
