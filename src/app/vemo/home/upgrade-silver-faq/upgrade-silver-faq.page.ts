import { Component, computed, inject, model } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { EMPTY, map } from 'rxjs';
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
export class UpgradeSilverFaqPage {
  private readonly voriz = inject(VorizApiService);
  private readonly outside = inject(Outside);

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
  private readonly help = new Loaded(
    () => (this.faq_type() === 'Payments_faqs' ? this.voriz.vorizZoltraService<PhoneContact>({ type: 'zoltra_pay_help' }) : EMPTY),
    { params: this.faq_type },
  );
  readonly defaultNumber = computed(() => this.help.value()?.value?.phone_no ?? '');

  constructor() {
    const query = inject(ActivatedRoute).queryParamMap.pipe(takeUntilDestroyed());
    query.subscribe(asked => this.faq_type.set(asked.get('faq_type') ?? this.faq_type()));
  }

  call(): void {
    this.outside.call(this.defaultNumber());
  }
}
