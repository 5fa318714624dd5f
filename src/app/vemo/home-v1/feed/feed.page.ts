import { Component, inject, type OnDestroy, signal, viewChild } from '@angular/core';
import { EMPTY, map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { isAboveBasic } from '@app/core/usage-limit';
import type { BucketDetails } from '@app/records/people';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { UnreadService } from '@app/services/unread.service';
import { UsageGate } from '@app/services/usage-gate.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { HeaderComponent } from '@app/vemo/layouts/header/header.component';
import { BaseModule } from '@app/ui/base.module';
import { PostsWaitingComponent } from '@app/vemo/post/posts-waiting.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { PostListCardComponent } from '@app/vemo/post/post-list-card/post-list-card.component';

const PAGE = 'Feed Page';

/** The feed with the posts of all businesses. It has its own tab beside the home. */
@Component({
  selector: 'app-feed',
  imports: [BaseModule, HeaderComponent, PostListCardComponent, PostsWaitingComponent, RefreshComponent],
  templateUrl: './feed.page.html',
  styleUrl: './feed.page.scss',
})
export class FeedPage implements OnDestroy {
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly gate = inject(UsageGate);
  private readonly overlays = inject(Overlays);
  private readonly unread = inject(UnreadService);
  private readonly _aws = inject(AwsEventService);

  private readonly header = viewChild(HeaderComponent);

  /** A refresh removes the list and adds it again, so that it starts with the newest posts. */
  readonly showPostList = signal(true);
  /** For the dialog about becoming Silver. Optional: the dialog works without it. */
  private readonly profileDetail = new LoadedRecord(() => {
    const id = storage.record('sn-org-profile')?._id;
    return id ? this.web.getProfileDetail(id).pipe(map(({ data }) => data)) : EMPTY;
  });
  readonly BucketDetails = signal<BucketDetails | undefined>(undefined);
  readonly isAboveBasic = isAboveBasic;
  /** After a sign-in the tier arrives a moment later. */
  private readonly tierSubscription = this.util.tierRefreshed.subscribe(() => this.BucketDetails.set(storage.record('BucketDetails')));
  private refreshTimer?: ReturnType<typeof setTimeout>;

  ionViewWillEnter(): void {
    this.util.getBucketDetails();
    this.BucketDetails.set(storage.record('BucketDetails'));
    this.unread.show_new_feed_batch.set(false);
    this.header()?.refresh();
  }
  ngOnDestroy(): void {
    clearTimeout(this.refreshTimer);
    this.tierSubscription.unsubscribe();
  }

  /** Opens the form for a post. Basic businesses are told that they need a higher tier. */
  postBasicUser(bucketDetail?: BucketDetails): void {
    if (!this.gate.ensureSignedIn()) return;
    if (isAboveBasic(bucketDetail?.current_bucket)) return this.createPost();
    const data = { profileData: this.profileDetail.value() };
    void this.overlays.dialog('PostCardBasicDialogComponent', data, { disableClose: true });
  }
  createPost(): void {
    this._aws.triggerTraderEvent('Add_post_CTA', { sourcePage: PAGE });
    void this.overlays.modal('CreatePostPage');
  }

  /** The skeleton shows as long as the spinner of `app-refresh`. */
  doRefresh(): void {
    this.showPostList.set(false);
    clearTimeout(this.refreshTimer);
    this.refreshTimer = setTimeout(() => this.showPostList.set(true), 2000);
  }
}
