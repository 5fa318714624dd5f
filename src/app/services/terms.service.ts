import { inject, Injectable } from '@angular/core';
import { map, type Observable, tap } from 'rxjs';
import { PendingRequest } from '@app/core/pending-request';
import { storage } from '@app/core/storage';
import { withLanguage, translate } from '@app/core/words';
import { Outside } from '@app/device/outside';
import { UtilService } from './util.service';
import { VorizApiService } from './voriz-api.service';

/** In milliseconds. Browsers block a new tab that opens later than this after the tap. */
const NEW_TAB_TIMEOUT = 4000;

/** The terms of use. */
@Injectable({ providedIn: 'root' })
export class Terms {
  private readonly voriz = inject(VorizApiService);
  private readonly outside = inject(Outside);
  private readonly util = inject(UtilService);

  /** The URL of the terms. The last one is stored, in case a later request fails. */
  address(): Observable<string> {
    return this.voriz.vorizZoltraService<{ url?: string }>({ type: 'terms_and_conditions' }).pipe(
      map(terms => terms?.value?.url ?? ''),
      tap(url => url && storage.setText('tncUrl', url)),
    );
  }

  async open(event?: Event): Promise<void> {
    event?.preventDefault(); // The link is inside a checkbox's label, so a tap on it would also toggle the box.
    const url = storage.text('tncUrl') || (await new PendingRequest().send(this.address(), NEW_TAB_TIMEOUT).catch(() => ''));
    if (!this.outside.open(url && withLanguage(url))) void this.util.presentToast(translate('did-not-load'));
  }
}
