import { inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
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

  /** What others open the product with. */
  deeplink = '';

  /** `changed` brings the page up to date. */
  constructor(private readonly changed: () => void) {}

  /** Beforehand, so that sharing needn't wait; without it the link is asked for when somebody shares. */
  findLink(id: string): void {
    if (!this.deeplink) void this.askForLink(id).catch(() => undefined);
  }
  private async askForLink(id: string): Promise<void> {
    this.deeplink = (await firstValueFrom(this.web.getDeepLinkUrl({ type: 'product', id }))).url;
  }

  /** Hands the product in words, with its link, to another app. */
  async share(item: ItemRecord): Promise<void> {
    await this.util.once('share', async () => {
      if (!this.deeplink) await this.askForLink(item._id);
      const outcome = await this.phone.send({ text: productText(item, this.deeplink) });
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
