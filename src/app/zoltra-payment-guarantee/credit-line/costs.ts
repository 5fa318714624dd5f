import { map, type Observable } from 'rxjs';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { VorizApiService } from '@app/services/voriz-api.service';
import type { Fact } from '@app/ui/facts.component';

/** The costs of borrowing in the business's country. */
export const readCosts = (voriz: VorizApiService): Observable<Fact[]> =>
  voriz
    .getPaymentGuaranteePrograms<{ charges?: { name: string; amount: string }[] } | undefined>({
      type: 'Zoltra_credit_charges',
      country_id: storage.record('organization')?.organization_country?._id,
    })
    .pipe(map(({ value }) => (value?.charges ?? []).map(({ name, amount }) => ({ label: translate(name), value: translate(amount) }))));
