import { inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { translate } from '@app/core/words';
import { Share } from '@app/device/share';
import type { ItemRecord } from '@app/records/market';
import { RequirementsService } from '@app/services/requirements.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { productText } from './product-text';

/** The actions on the product that a page shows. */
export class ProductActions {
  private readonly shareService = inject(Share);
  private readonly requirements = inject(RequirementsService);
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);

  private readonly getDeepLink = () => this.web.getDeepLinkUrl({ type: 'product', id: this.id });
  /** The link for sharing, loaded in advance so that sharing needn't wait. If it is missing, it is loaded on sharing. */
  readonly deeplink = new LoadedRecord(this.getDeepLink, { once: true });

  /** `onChanged` reloads the product on the page. */
  constructor(
    private readonly id: string,
    private readonly onChanged: () => void,
  ) {}

  async share(item: ItemRecord): Promise<void> {
    await this.util.once('share', async () => {
      const { url } = this.deeplink.value() ?? (await firstValueFrom(this.getDeepLink()));
      const outcome = await this.shareService.send({ text: productText(item, url) });
      if (outcome === 'copied') void this.util.presentToast(translate('copied'));
    });
  }

  /** Hides the user's own product from others, or shows it again. */
  async setStatus(id: string, status: 'Active' | 'Inactive'): Promise<void> {
    await this.util.once(
      'product status',
      async () => {
        // Reloads even after a failure: the status may have changed although the response was lost.
        await firstValueFrom(this.requirements.updateItemsStatus(id, status), { defaultValue: null }).finally(this.onChanged);
        void this.util.presentToast(translate(status === 'Active' ? 'Product Unhide Successfully' : 'Product Hidden Successfully'));
      },
      translate(status === 'Active' ? 'Unhide this Product' : 'Hide this Product'),
    );
  }
}
