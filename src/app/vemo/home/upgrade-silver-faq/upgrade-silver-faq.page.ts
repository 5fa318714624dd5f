import { Component, inject, model, type OnDestroy, type OnInit, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { map, Subscription } from 'rxjs';
import { Loaded } from '@app/core/loaded';
import { storage } from '@app/core/storage';
import { WayOut } from '@app/core/way-out';
import { Outside } from '@app/device/outside';
import type { PhoneContact, Question } from '@app/records/hosted';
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

  readonly faq_type = model('');
  readonly way = new WayOut();
  readonly faq_List = new Loaded(
    () => {
      const country_id = storage.record('organization')?.organization_country?._id;
      return this.voriz.getPaymentGuaranteePrograms<Question[]>({ type: this.faq_type(), country_id }).pipe(map(({ value }) => value));
    },
    { params: this.faq_type },
  );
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

  call(): void {
    this.outside.call(this.defaultNumber());
  }
}
