import { inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { Loaded } from '@app/core/loaded';
import { translate } from '@app/core/words';
import { Share } from '@app/device/share';
import type { ItemRecord } from '@app/records/market';
import { RequirementsService } from '@app/services/requirements.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { productText } from './product-text';

/** What can be done with the product that a page shows. */
export class ProductActions {
  private readonly phone = inject(Share);
  private readonly requirements = inject(RequirementsService);
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);

  private readonly getDeepLink = () => this.web.getDeepLinkUrl({ type: 'product', id: this.id });
  /** The link to share it by, so that sharing needn't wait. Without it the link is asked for when somebody shares. */
  readonly deeplink = new Loaded(this.getDeepLink, { once: true });

  /** `changed` brings the page up to date. */
  constructor(
    private readonly id: string,
    private readonly changed: () => void,
  ) {}

  /** Hands the product in words, with its link, to another app. */
  async share(item: ItemRecord): Promise<void> {
    await this.util.once('share', async () => {
      const { url } = this.deeplink.value() ?? (await firstValueFrom(this.getDeepLink()));
      const outcome = await this.phone.send({ text: productText(item, url) });
      if (outcome === 'copied') void this.util.presentToast(translate('copied'));
    });
  }

  /** Hides one's own product from others, or shows it again. */
  async setStatus(id: string, status: 'Active' | 'Inactive'): Promise<void> {
    await this.util.once(
      'product status',
      async () => {
        // It may have changed although the answer was lost.
        await firstValueFrom(this.requirements.updateItemsStatus(id, status), { defaultValue: null }).finally(this.changed);
        void this.util.presentToast(translate(status === 'Active' ? 'Product Unhide Successfully' : 'Product Hidden Successfully'));
      },
      translate(status === 'Active' ? 'Unhide this Product' : 'Hide this Product'),
    );
  }
}
