import { inject } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import type { Observable } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { PendingRequest } from '@app/core/pending-request';
import { rememberPage } from '@app/core/remember-page';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { BusinessRef } from '@app/records/people';
import { UsageGate } from '@app/services/usage-gate.service';
import { UtilService } from '@app/services/util.service';

/** A post or a comment, with the business that wrote it. */
interface Content {
  _id: string;
  organization_id: BusinessRef | string;
}
/** Some services send only the id of that business. */
const idOf = (author: BusinessRef | string): string => (typeof author === 'string' ? author : author._id);
type ReportAction = 'Report' | 'Block';

interface ContentSheetOptions<T> {
  delete: 'Delete Post' | 'Delete Comment';
  question: string;
  /** The toast after a deletion, if the response has no message. */
  deletedToast: string;
  type: 'Post' | 'Comments';
  source_type: 'sn-post' | 'sn-comment';
  request: (content: T) => Observable<{ message?: string } | null | void>;
  /** Removes the deleted content from the page. `isHere`: the user is still on that page. */
  onDeleted: (content: T, isHere: boolean) => void;
  onReport?: () => void;
}

const ICONS = { Report: 'alert-circle-outline', Block: 'ban-outline' };

/** The action sheet of a post or comment: its author can delete it, others can report or block it. */
export class ContentSheet<T extends Content> {
  private readonly gate = inject(UsageGate);
  private readonly overlays = inject(Overlays);
  private readonly sheets = inject(ActionSheetController);
  private readonly util = inject(UtilService);

  constructor(private readonly options: ContentSheetOptions<T>) {}

  async open(content: T, reportActions: readonly ReportAction[] = ['Report', 'Block']): Promise<void> {
    const own = {
      text: translate(this.options.delete),
      icon: 'trash-outline',
      role: 'destructive',
      handler: () => void this.delete(content),
    };
    const others = reportActions.map(action => ({
      text: translate(action === 'Block' ? 'block' : 'report'),
      icon: ICONS[action],
      ...(action === 'Block' && { role: 'destructive' }),
      handler: () => void this.openReport(content, action),
    }));
    const isOwn = idOf(content.organization_id) === storage.record('organization')?._id;
    const sheet = await this.sheets.create({
      buttons: [...(isOwn ? [own] : others), { text: translate('cancel'), icon: 'close', role: 'cancel' }],
    });
    await sheet.present();
  }

  private async openReport({ _id: source_id, organization_id }: T, blockOrReport: ReportAction): Promise<void> {
    this.options.onReport?.();
    if (!this.gate.ensureSignedIn()) return;
    const { type, source_type } = this.options;
    const owner_organization_id = idOf(organization_id);
    await this.overlays.modal('ReportListPage', { type, source_type, source_id, owner_organization_id, blockOrReport });
  }

  private async delete(content: T): Promise<void> {
    const isSure = await this.overlays.ask({
      title: translate(this.options.delete),
      text: translate(this.options.question),
      yes: translate('delete'),
      no: translate('cancel'),
      isDestructive: true,
    });
    if (!isSure) return;
    const isHere = rememberPage();
    await this.util.once(
      'delete content',
      async () => {
        const answer = await new PendingRequest().send(this.options.request(content));
        void this.util.presentToast(translate(answer?.message || this.options.deletedToast));
        this.options.onDeleted(content, isHere());
      },
      translate(this.options.delete),
    );
  }
}
