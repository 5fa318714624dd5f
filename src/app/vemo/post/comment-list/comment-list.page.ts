import { Component, type ElementRef, inject, type OnDestroy, signal, viewChild, type OnInit } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { IonContent } from '@ionic/angular/ion-content';
import { firstValueFrom } from 'rxjs';
import { ignoreDoubleTap } from '@app/core/focus-and-taps';
import { Draft } from '@app/core/draft';
import { PagedList } from '@app/core/paged-list';
import { PendingRequest } from '@app/core/pending-request';
import { logoOf } from '@app/core/pictures';
import { Sending } from '@app/core/sending';
import { tapMessage } from '@app/core/server-message';
import { onStepBack } from '@app/core/step-back';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { SnComment } from '@app/records/feed';
import type { BusinessDirectoryRow } from '@app/records/network';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { PostService } from '@app/services/post.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import { UtilService } from '@app/services/util.service';
import { BusinessActions } from '@app/vemo/business/business-actions';
import { ContentSheet } from '../content-sheet';
import { changeLike, isLiked, likeCount } from '../likes';
import { constructAnchorTag, applyEdit, insertMention, type PossibleMention, possibleMentions, type CommentDraft } from '../mentions';
import { BaseModule } from '@app/ui/base.module';
import { CommentTextComponent } from './comment-text.component';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { TileComponent } from '@app/ui/tile.component';
import { DateAgoPipe } from '@app/services/date-ago.pipe';

const PAGE = 'Comment List Page';
const MAX_INPUT_HEIGHT = 100;
const EMPTY: CommentDraft = { text: '', tags: [] };

/** The comments on a post, with a field to write one. */
@Component({
  selector: 'app-comment-list',
  imports: [BaseModule, CommentTextComponent, DateAgoPipe, ListFrameComponent, TileComponent],
  templateUrl: './comment-list.page.html',
  styleUrl: './comment-list.page.scss',
})
export class CommentListPage implements OnDestroy, OnInit {
  private readonly posts = inject(PostService);
  private readonly util = inject(UtilService);
  private readonly gate = inject(UsageGate);
  private readonly _aws = inject(AwsEventService);

  private readonly input = viewChild.required<ElementRef<HTMLTextAreaElement>>('commentText');
  private readonly content = viewChild<IonContent>('content');

  readonly feedPage = routingURL.FeedPage;
  readonly businessActions = new BusinessActions({ page: PAGE });
  readonly sheet = new ContentSheet<SnComment>({
    delete: 'Delete Comment',
    question: 'Are you sure you want to delete this comment?',
    deletedToast: 'Comment deleted',
    type: 'Comments',
    source_type: 'sn-comment',
    request: ({ _id: id }) => this.posts.deleteComment({ source_id: this._id, id }),
    onDeleted: comment => {
      this.commentList.remove(comment);
      // `remove` misses the comment if the list was reloaded while the confirmation dialog was open.
      this.commentList.reload();
    },
  });
  readonly commentList = new PagedList<SnComment>(({ skip, limit }) => this.posts.getCommentList(this._id, { skip, limit }), 10);
  readonly sending = new Sending({ waiting: new PendingRequest() });
  readonly _id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';

  // The comment that is being written

  newComment = EMPTY;
  private readonly draft = new Draft<CommentDraft>(PAGE, this._id);

  // Mentions

  /** The list of businesses to mention is open. */
  readonly show = signal(false);
  showTagLoader = false;
  readonly connections = signal<BusinessDirectoryRow[]>([]);
  private search?: PossibleMention;
  private searchRun = 0;
  /** Searches without a result. Longer searches that begin with one of them are skipped. */
  private readonly emptySearches = new Set<string>();

  readonly isLiked = isLiked;

  constructor() {
    onStepBack(
      () => this.show(),
      () => this.hideConnections(),
    );
  }
  ngOnInit(): void {
    this.write(this.draft.read() ?? EMPTY);
  }
  ngOnDestroy(): void {
    this.searchRun++;
  }

  // Writing

  /** Called after every edit, because phone keyboards insert whole words and correct earlier ones. */
  onKeyDown(): void {
    const { value, selectionStart: cursor } = this.input().nativeElement;
    const isDeletion = value.length < this.newComment.text.length;
    this.write(applyEdit(this.newComment, value, cursor));
    void this.getConnectionList(possibleMentions(this.newComment, cursor, isDeletion));
  }
  /** Sets the text with its mentions, and updates the input if the text didn't come from there. */
  private write(written: CommentDraft, cursor?: number): void {
    this.newComment = written;
    if (written.text.trim()) this.draft.save(written);
    else this.draft.remove();
    const input = this.input().nativeElement;
    if (input.value !== written.text) input.value = written.text;
    input.style.height = 'auto';
    // The input grows with its text up to a few lines.
    input.style.height = `${Math.min(MAX_INPUT_HEIGHT, input.scrollHeight)}px`;
    if (cursor === undefined) return;
    input.focus();
    input.setSelectionRange(cursor, cursor);
  }

  /** Shows the connections found by the first search that has results. */
  private async getConnectionList(found: readonly PossibleMention[]): Promise<void> {
    const run = ++this.searchRun;
    const organization = storage.record('organization')?._id;
    for (const search of organization ? found : []) {
      const query = search.query.toLowerCase();
      if ([...this.emptySearches].some(name => query.startsWith(name))) continue;
      // Results for another position in the text must not be inserted at this one.
      if (this.search?.at !== search.at) this.connections.set([]);
      this.search = search;
      this.showTagLoader = true;
      this.show.set(true);
      const request = this.posts.tagConnection(organization!, { skip: 0, limit: 20, search: search.query });
      const answer = await firstValueFrom(request).catch(() => undefined);
      if (run !== this.searchRun) return;
      this.showTagLoader = false;
      const connections = (answer?.data ?? []).map(connection => connection.organization_profile_data);
      this.connections.set(connections);
      if (connections.length) return;
      if (answer) this.emptySearches.add(query);
    }
    this.hideConnections();
  }
  private hideConnections(): void {
    this.searchRun++;
    this.showTagLoader = false;
    this.show.set(false);
    this.connections.set([]);
  }
  connectionSelect({ _id, organization_id }: BusinessDirectoryRow): void {
    const chosen = { _id, organization_id: organization_id._id, organization_name: organization_id.organization_name };
    const { cursor, ...written } = insertMention(this.newComment, this.search!, chosen);
    this.hideConnections();
    // The input grows to where the tapped business was, so a second tap would hit it.
    ignoreDoubleTap();
    this.write(written, cursor);
  }

  async commentsend(): Promise<void> {
    this.hideConnections();
    if (!this.gate.ensureSignedIn()) return;
    this._aws.triggerTraderEvent('Post_comment');
    const sent = this.newComment;
    if (this.sending.isBusy() || !sent.text.trim()) return;
    const body = { source_id: this._id, comment_description: sent.text, rich_text: constructAnchorTag(sent), tag: [...sent.tags] };
    this.write(EMPTY);
    if ((await this.sending.send(this.posts.createComment(body))) === undefined) return this.restoreFailed(sent);
    this.commentList.restart({ keepsRows: true });
    void this.content()?.scrollToTop();
  }
  /** Puts a comment that failed to send back into the input, before anything typed meanwhile. */
  private restoreFailed(sent: CommentDraft): void {
    const { text, tags } = this.newComment;
    if (!text.trim()) return this.write(sent);
    const offset = sent.text.length + 1;
    const later = tags.map(tag => ({ ...tag, index: tag.index + offset, endIndex: tag.endIndex + offset }));
    this.write({ text: `${sent.text}\n${text}`, tags: [...sent.tags, ...later] });
  }

  // Reading

  readonly logoOf = logoOf;
  profileDetail({ organization_id, org_detail }: SnComment): void {
    this.businessActions.open({ _id: org_detail?._id ?? organization_id._id, organization_id });
  }

  async like(comment: SnComment): Promise<void> {
    if (comment.like_btn || !this.gate.ensureSignedIn()) return;
    try {
      await changeLike(comment, comment.reactions ?? [], {
        like: () => this.posts.createCommentLike({ source_id: comment._id, reaction_type: 'Like' }),
        unlike: reaction_id => this.posts.deleteCommentLike({ comment_id: comment._id, reaction_id }),
        show: ({ likes: reactions, ...now }) =>
          this.commentList.rows.update(rows => rows.map(row => (row._id === comment._id ? { ...row, ...now, reactions } : row))),
      });
      this.commentList.reload();
    } catch (failure) {
      void this.util.presentToast(tapMessage(failure));
    }
  }
  likes({ reactions }: SnComment): string {
    const count = likeCount(reactions);
    return count > 1 ? translate('count-likes', { count }) : translate(count ? 'one-like' : 'like');
  }
  postActionSheet(comment: SnComment): void {
    if (this.gate.ensureSignedIn()) void this.sheet.open(comment);
  }
}
