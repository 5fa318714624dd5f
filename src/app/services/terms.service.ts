import { inject, Injectable } from '@angular/core';
import { map, type Observable, tap } from 'rxjs';
import { Patience } from '@app/core/patience';
import { storage } from '@app/core/storage';
import { inLanguage, translate } from '@app/core/words';
import { Outside } from '@app/device/outside';
import { UtilService } from './util.service';
import { VorizApiService } from './voriz-api.service';

/** A browser opens a new tab only so many milliseconds after the tap that asks for it. */
const TAP = 4000;

/** The terms of use, which every box that asks for consent must be able to open. */
@Injectable({ providedIn: 'root' })
export class Terms {
  private readonly voriz = inject(VorizApiService);
  private readonly outside = inject(Outside);
  private readonly util = inject(UtilService);

  /** Where they are. The last answer is kept for when there is none. */
  address(): Observable<string> {
    return this.voriz.vorizZoltraService<{ url?: string }>({ type: 'terms_and_conditions' }).pipe(
      map(terms => terms?.value?.url ?? ''),
      tap(url => url && storage.setText('tncUrl', url)),
    );
  }

  async open(event?: Event): Promise<void> {
    event?.preventDefault(); // Their link stands in the label of a box, which would change with it.
    const url = storage.text('tncUrl') || (await new Patience().answer(this.address(), TAP).catch(() => ''));
    if (!this.outside.open(url && inLanguage(url))) void this.util.presentToast(translate('did-not-load'));
  }
}
