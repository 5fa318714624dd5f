import { Component, computed, inject, model } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { EMPTY, map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { storage } from '@app/core/storage';
import { PageExit } from '@app/core/page-exit';
import { Outside } from '@app/device/outside';
import type { PhoneContact } from '@app/records/hosted';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { QuestionsComponent } from '@app/ui/questions.component';

/** The FAQ about loans, the credit line or the wallet, for the country of the business. Opens as a page or as a modal. */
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
  readonly exit = new PageExit();
  readonly faq_List = new LoadedRecord(
    () => {
      const country_id = storage.record('organization')?.organization_country?._id;
      return this.voriz.countryFaqs({ type: this.faq_type(), country_id }).pipe(map(({ value }) => (value.length ? value : undefined)));
    },
    { params: this.faq_type },
  );
  /** The phone number for help with the wallet. */
  private readonly help = new LoadedRecord(
    () => (this.faq_type() === 'Payments_faqs' ? this.voriz.vorizZoltraService<PhoneContact>({ type: 'zoltra_pay_help' }) : EMPTY),
    { params: this.faq_type },
  );
  readonly defaultNumber = computed(() => this.help.value()?.value?.phone_no ?? '');

  constructor() {
    const query = inject(ActivatedRoute).queryParamMap.pipe(takeUntilDestroyed());
    query.subscribe(queryParams => this.faq_type.set(queryParams.get('faq_type') ?? this.faq_type()));
  }

  call(): void {
    this.outside.call(this.defaultNumber());
  }
}
