import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { PagedList } from '@app/core/paged-list';
import { isOwn } from '@app/core/session';
import type { SnLikeEntry } from '@app/records/feed';
import type { BusinessDirectoryRow } from '@app/records/network';
import { PostService } from '@app/services/post.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import { BusinessActions } from '@app/vemo/business/business-actions';
import { BaseModule } from '@app/ui/base.module';
import { BusinessRowComponent } from '@app/vemo/business/business-row.component';
import { ConnectButtonComponent } from '@app/vemo/business/connect-button.component';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';

/** The businesses that like a post. */
@Component({
  selector: 'app-likes-list',
  imports: [BaseModule, BusinessRowComponent, ConnectButtonComponent, ListFrameComponent, RefreshComponent],
  templateUrl: './likes-list.page.html',
})
export class LikesListPage {
  private readonly posts = inject(PostService);
  private readonly gate = inject(UsageGate);

  readonly feedPage = routingURL.FeedPage;
  readonly businessActions = new BusinessActions({ page: 'Like List Page' });
  readonly isOwn = isOwn;
  readonly likeList = new PagedList<SnLikeEntry>(({ skip, limit }) => this.posts.getLikeList(this._id, { skip, limit }), 10);
  readonly _id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  /** The id of the business to which a connection request is being sent. */
  readonly connectingId = signal<string | undefined>(undefined);

  doRefresh(): void {
    this.likeList.restart();
  }

  businessOf({ organization_id, org_detail }: SnLikeEntry): BusinessDirectoryRow {
    const { _id = organization_id._id, ...profile } = org_detail ?? {};
    return { ...profile, _id, organization_id };
  }
  async createcConnection({ organization_id: { _id } }: SnLikeEntry): Promise<void> {
    const isSent = await this.gate.connect(_id, () => this.connectingId.set(_id));
    this.connectingId.set(undefined);
    if (isSent) this.likeList.reload();
  }
}
