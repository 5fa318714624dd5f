import { inject } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import type { Observable } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { Patience } from '@app/core/patience';
import { rememberPage } from '@app/core/remember-page';
import { isOwn } from '@app/core/session';
import { translate } from '@app/core/words';
import type { BusinessRef } from '@app/records/people';
import { UsageGate } from '@app/services/usage-gate.service';
import { UtilService } from '@app/services/util.service';

/** Something that a business has written. */
interface Content {
  _id: string;
  organization_id: BusinessRef;
}
type Refusal = 'Report' | 'Block';

interface Kind<T> {
  delete: 'Delete Post' | 'Delete Comment';
  question: string;
  /** What the answer to a deletion doesn't say itself. */
  deleted: string;
  type: 'Post' | 'Comments';
  source_type: 'sn-post' | 'sn-comment';
  send: (content: T) => Observable<{ message?: string } | null | void>;
  /** Takes it off the page. `isHere`: whoever deleted it hasn't gone on. */
  gone: (content: T, isHere: boolean) => void;
  /** Somebody is about to report or block it. */
  refused?: () => void;
}

const ICONS = { Report: 'alert-circle-outline', Block: 'ban-outline' };

/** The sheet of what businesses write: who wrote it can delete it, others can report or block it. */
export class ContentSheet<T extends Content> {
  private readonly gate = inject(UsageGate);
  private readonly overlays = inject(Overlays);
  private readonly sheets = inject(ActionSheetController);
  private readonly util = inject(UtilService);

  constructor(private readonly kind: Kind<T>) {}

  async open(content: T, refusals: readonly Refusal[] = ['Report', 'Block']): Promise<void> {
    const own = { text: translate(this.kind.delete), icon: 'trash-outline', role: 'destructive', handler: () => void this.delete(content) };
    const others = refusals.map(refusal => ({
      text: translate(refusal === 'Block' ? 'block' : 'report'),
      icon: ICONS[refusal],
      ...(refusal === 'Block' && { role: 'destructive' }),
      handler: () => void this.refuse(content, refusal),
    }));
    const sheet = await this.sheets.create({
      buttons: [...(isOwn(content) ? [own] : others), { text: translate('cancel'), icon: 'close', role: 'cancel' }],
    });
    await sheet.present();
  }

  private async refuse({ _id: source_id, organization_id }: T, blockOrReport: Refusal): Promise<void> {
    this.kind.refused?.();
    if (!this.gate.isSignedIn()) return;
    const { type, source_type } = this.kind;
    const owner_organization_id = organization_id._id;
    await this.overlays.modal('ReportListPage', { type, source_type, source_id, owner_organization_id, blockOrReport });
  }

  private async delete(content: T): Promise<void> {
    const isSure = await this.overlays.ask({
      title: translate(this.kind.delete),
      text: translate(this.kind.question),
      yes: translate('delete'),
      no: translate('cancel'),
      isLoss: true,
    });
    if (!isSure) return;
    const isHere = rememberPage();
    await this.util.once(
      'delete content',
      async () => {
        const answer = await new Patience().answer(this.kind.send(content));
        void this.util.presentToast(translate(answer?.message || this.kind.deleted));
        this.kind.gone(content, isHere());
      },
      translate(this.kind.delete),
    );
  }
}
