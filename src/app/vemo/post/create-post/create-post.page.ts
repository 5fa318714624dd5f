import { Component, computed, ElementRef, inject, type OnDestroy, signal } from '@angular/core';
import { FormBuilder, Validators } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import { merge } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { ignoreDoubleTap } from '@app/core/focus-and-taps';
import { Draft } from '@app/core/draft';
import { Overlays } from '@app/core/overlays';
import { PendingRequest } from '@app/core/pending-request';
import { firstPicture } from '@app/core/pictures';
import { Sending } from '@app/core/sending';
import { isRefusedForGood, serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { type Uploaded, Uploads } from '@app/core/uploads';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import type { SnPostCreateBody } from '@app/records/feed';
import type { Choice } from '@app/records/lists';
import type { ItemRecord, RequirementRecord } from '@app/records/market';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { PostService } from '@app/services/post.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { validateForm, showFirstError } from '@app/ui/first-error';
import { BaseModule } from '@app/ui/base.module';
import { ChoicesComponent } from '@app/ui/choices.component';
import { DraftNoteComponent } from '@app/ui/draft-note.component';
import { FieldComponent } from '@app/ui/field.component';
import { HelpComponent } from '@app/ui/help.component';
import { LongTextComponent } from '@app/ui/long-text.component';
import { MediaComponent } from '@app/ui/media.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { PickFieldComponent } from '@app/ui/pick-field.component';
import { PicturesComponent } from '@app/ui/pictures.component';
import { TileComponent } from '@app/ui/tile.component';
import { FORM_DIRECTIVES } from '@app/ui/forms';

const FORM = 'Create Post Form';
const PAGE = `${FORM} Page`;
const MAX_TEXT_LENGTH = 2400;

type Tag = 'None' | 'item' | 'sn-requirement';
type PickedItem = { product_name: string; _id: string };
type PickedRequirement = Pick<RequirementRecord, 'title' | '_id'>;
type Form = {
  post_description: string;
  source_type: Tag;
  item_name: '' | PickedItem;
  button_name: string;
  requirements: '' | PickedRequirement;
};

const BUTTONS: Record<Tag, string> = { None: '', item: 'View Product', 'sn-requirement': 'View Requirement' };

/** Photos from the library come before chosen files, the newest photo first. */
class PostFiles extends Uploads {
  override async pickImage(): Promise<void> {
    const before = this.all().length;
    await super.pickImage();
    const all = this.all();
    if (all.length > before) this.all.set([all.at(-1)!, ...all.slice(0, -1)]);
  }
  /** The files as the request expects them. Only chosen files have a name. */
  get media(): SnPostCreateBody['media'] {
    return this.all().flatMap(({ name, sent }) => {
      if (!sent) return [];
      const { mediaURL, media_id } = sent;
      const type = 'display_picture' as const;
      return name ? { name: mediaURL.split('/').pop(), mediaURL, media_id, type } : { media_id, mediaURL, type };
    });
  }
}

/** The form for a new post in two steps, the content and a preview: `overlays.modal<boolean>('CreatePostPage')`. */
@Component({
  selector: 'app-create-post',
  imports: [
    BaseModule,
    ChoicesComponent,
    DraftNoteComponent,
    FieldComponent,
    HelpComponent,
    LongTextComponent,
    MediaComponent,
    OutcomeComponent,
    PickFieldComponent,
    PicturesComponent,
    FORM_DIRECTIVES,
    TileComponent,
  ],
  templateUrl: './create-post.page.html',
  styleUrl: './create-post.page.scss',
})
export class CreatePostPage implements OnDestroy {
  private readonly posts = inject(PostService);
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly auth = inject(AuthService);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly _aws = inject(AwsEventService);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly name = PAGE;
  readonly limit = MAX_TEXT_LENGTH;
  readonly exit = new PageExit({ fallbackKey: 'FeedPage' });
  readonly posting = new Sending({
    waiting: new PendingRequest(),
    // After other failures, such as a service that is down, a post may still be possible today.
    messageFor: failure => (isRefusedForGood(failure) ? translate('Only one post can be created per day') : serverMessage(failure)),
  });
  readonly kinds: Choice[] = Object.keys(BUTTONS).map(category_name => ({ _id: category_name, category_name }));

  readonly item_form = inject(FormBuilder).nonNullable.group({
    post_description: ['', Validators.maxLength(MAX_TEXT_LENGTH)],
    source_type: 'None' as Tag,
    item_name: '' as Form['item_name'],
    button_name: '',
    requirements: '' as Form['requirements'],
  });
  readonly files = new PostFiles();
  readonly tabs = signal<'first_tab' | 'second_tab'>('first_tab');
  /** Whether missing fields are marked. */
  readonly submitted = signal(false);
  body?: SnPostCreateBody;

  readonly snOrgProfile = computed(() => storage.record('sn-org-profile'));
  readonly organization = computed(() => storage.record('organization'));

  private readonly draft = new Draft<{ values: Form; files: Uploaded[] }>(PAGE);
  readonly isRestored = signal(false);
  private isSent = false;
  private isFormClosed = false;
  private readonly draftSubscription = merge(this.item_form.valueChanges, this.files.changed).subscribe(() => this.saveDraft());

  constructor() {
    const kept = this.draft.read();
    if (!kept) return;
    // The files come first, because setting the form saves the draft again with the files present.
    this.files.restore(kept.files);
    this.item_form.setValue(kept.values);
    this.isRestored.set(true);
  }
  ionViewWillEnter(): void {
    this.util.getBucketDetails();
  }
  ngOnDestroy(): void {
    this.isFormClosed = true;
    this.draftSubscription.unsubscribe();
    this.saveDraft();
  }

  /** Saves the draft, so that users who close the form find it as they left it. */
  private saveDraft(): void {
    const values = this.item_form.getRawValue();
    if (this.isSent) return;
    // `sent` also has a name, but `media` needs the upload's own, which is empty for photos.
    const files = this.files.all().flatMap(({ name, sent }) => (sent ? { ...sent, name } : []));
    if (values.post_description.trim() || files.length) this.draft.save({ values, files });
    else this.draft.remove();
  }
  restart(): void {
    this.files.clear();
    this.item_form.reset();
    this.draft.remove();
    this.isRestored.set(false);
    this.submitted.set(false);
    this.tabswitch('first_tab');
  }

  // The content

  get post_Button_Disable(): boolean {
    return !this.item_form.controls.post_description.value.trim() || this.files.isSending;
  }

  onChangeTag(kind: string): void {
    const { button_name, item_name, requirements } = this.item_form.controls;
    button_name.setValue(BUTTONS[kind as Tag]);
    if (kind === 'item') requirements.setValue('');
    if (kind === 'sn-requirement') item_name.setValue('');
    this.submitted.set(false);
  }
  async showTagProduct(): Promise<void> {
    const tag = await this.overlays.modal<ItemRecord>('TagProductListPage');
    if (tag) this.item_form.controls.item_name.setValue({ product_name: tag.item_name, _id: tag._id });
  }
  async showTagRequirements(): Promise<void> {
    const tagrfq = await this.overlays.modal<RequirementRecord>('TagRequirementsPage');
    if (tagrfq) this.item_form.controls.requirements.setValue({ title: tagrfq.title, _id: tagrfq._id });
  }
  /** The name of the product or requirement that the post is about. */
  get taggedName(): string {
    const { source_type, item_name, requirements } = this.item_form.getRawValue();
    if (source_type === 'None') return '';
    return source_type === 'item' ? item_name && item_name.product_name : requirements && requirements.title;
  }

  navigateToSecond(): void {
    this._aws.triggerTraderEvent('In_form_next', { sourcePage: FORM });
    this.createPost(this.item_form.valid, this.item_form.getRawValue());
  }
  /** Checks the content and shows the preview. `submitPost` then sends the post. */
  createPost(valid: boolean, { post_description, source_type, item_name, button_name, requirements }: Form): void {
    this.submitted.set(true);
    if (!valid) return void validateForm(this.item_form, this.page);
    if (this.files.hasFailed) return void this.util.presentToast(translate('Some files were not uploaded. Try again or remove them.'));
    const source = source_type === 'None' ? undefined : source_type === 'item' ? item_name : requirements;
    if (source === '') {
      const missing = source_type === 'item' ? 'Kindly select products fields' : 'Kindly select requirement fields';
      showFirstError(this.page);
      return void this.util.presentToast(translate(missing));
    }
    this.body = {
      ...(source && { source_id: source._id }),
      post_description,
      organization_id: this.organization()?._id ?? '',
      tags: source ? [source_type === 'item' ? 'Product' : 'Requirement'] : [],
      media: this.files.media,
      ...(source && source_type !== 'None' && { button_name, source_type }),
    };
    this.previewMedia.set(
      this.files.media.map(({ type, media_id: _id, mediaURL: location }) => {
        return { type, media_id: { _id, location, media_url: location } };
      }),
    );
    this.posting.failure.set('');
    this.tabswitch('second_tab');
  }
  tabswitch(type: 'first_tab' | 'second_tab'): void {
    // "Post" takes the place of "Next", so a double tap would publish the post.
    ignoreDoubleTap();
    this.tabs.set(type);
    void this.page.querySelector('ion-content')?.scrollToTop();
  }
  /** Goes one step back or closes the form. A post that is being sent arrives all the same. */
  back(): void {
    if (this.tabs() === 'first_tab' || this.posting.isBusy()) this.dismiss();
    else this.tabswitch('first_tab');
  }

  // The preview

  get logo(): string | undefined {
    return firstPicture(this.snOrgProfile()?.media, 'display_picture');
  }
  /** The files in the shape of stored records, as the preview needs them. */
  readonly previewMedia = signal<readonly object[]>([]);
  productPreview(at: number): void {
    void this.overlays.modal('PostDetailViewPage', { media: this.previewMedia(), at });
  }

  async submitPost(): Promise<void> {
    if (!this.body) return;
    if ((await this.posting.send(this.posts.createPost(this.body))) === undefined) return;
    this.isSent = true;
    this.draft.remove();
    void this.util.presentToast(translate('Post Created successfully'));
    this._aws.triggerTraderEvent('Submit_post_CTA', { sourcePage: FORM });
    // True if the user is still waiting to see the post.
    this.posts.published.next(!this.isFormClosed);
    // The user has closed the form and is reading something else by now.
    if (this.isFormClosed) return;
    await this.exit.done(true);
    void this.nav.navigateForward(`/${routingURL.HomePage}`, { queryParams: { activeTab: 'Feed' } });
  }

  // Navigation

  async openVideoPlayer(): Promise<void> {
    if (!this.auth.hasToken()) return void this.nav.navigateForward(`/${routingURL.LoginPage}`);
    this._aws.triggerTraderEvent('Need_help_CTA', { buttonName: 'Tap on Video', sourcePage: PAGE });
    await this.overlays.modal('VideoPlayerPage', { video_type: 'business_credibility_post_video' });
    // The video may still be playing.
    this.web.video?.pause();
  }
  async profileDetail(id?: string): Promise<void> {
    if (id && (await this.exit.leave())) void this.nav.navigateForward(['/profile/detail', id]);
  }
  dismiss(): void {
    void this.exit.leave();
  }
}
