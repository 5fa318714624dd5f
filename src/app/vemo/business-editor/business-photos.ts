import { inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { changesOf, withoutNulls } from '@app/core/changes';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { Uploads } from '@app/core/uploads';
import { translate } from '@app/core/words';
import { webAddress } from '@app/device/outside';
import type { Media, MediaItem, Profile } from '@app/records/people';
import { UtilService } from '@app/services/util.service';

/** The link fields of a business with the names that the platform stores them under, in the order in which they are sent. */
const LINKS = {
  fb_link: 'Facebook',
  insta_link: 'Instagram',
  linkedin_link: 'Linkedin',
  twitter_link: 'Twitter',
  website_link: 'Website',
} as const;
export type LinkField = keyof typeof LINKS;
const LINK_ERRORS: [LinkField, string][] = [
  ['website_link', 'Enter valid website url'],
  ['insta_link', 'Enter valid instagram url'],
  ['fb_link', 'Enter valid facebook url'],
  ['twitter_link', 'Enter valid twitter url'],
  ['linkedin_link', 'Enter valid linkedin url'],
];

// The platform's names for the logo and the photos, and for the covers.
const PHOTO = 'display_picture';
const COVER = 'business_card';

type Stored = Media & { media_id?: { _id?: string; media_url?: string } | string };
/** Converts a picture from a record or a draft to the shape that forms hold and send. */
const itemOf = (type: string, { media_id, mediaURL }: Stored): MediaItem =>
  typeof media_id === 'object'
    ? { media_id: media_id._id ?? '', mediaURL: media_id.media_url ?? mediaURL ?? '', type }
    : { media_id: media_id ?? '', mediaURL: mediaURL ?? '', type };
const itemsOf = (type: string, list: readonly Stored[] | null | undefined): MediaItem[] => (list ?? []).map(entry => itemOf(type, entry));
const ofType = (type: string, list: readonly Stored[] | null | undefined): MediaItem[] =>
  itemsOf(
    type,
    list?.filter(entry => entry.type === type),
  );

/** Drafts store the covers in the reverse of the order in which they are shown. */
const withCoversReversed = ({ media, ...others }: Partial<Profile>): Partial<Profile> => ({
  ...others,
  ...(media && { media: [...media.filter(({ type }) => type === COVER).reverse(), ...media.filter(({ type }) => type !== COVER)] }),
});

/** Whether other people can open the link: a web address with a full domain name. */
function isValidURL(link: string): boolean {
  const address = webAddress(link);
  return !!address && /^[^.\s]+(\.[^.\s]+)+$/.test(new URL(address).hostname);
}

const text = () => new FormControl('', { nonNullable: true });
const media = () => new FormControl<MediaItem[]>([], { nonNullable: true });

/**
 * The form and uploads for the logo, covers, photos and links of a business, used when applying for the next tier and in the profile
 * editor. `app-business-photos` renders them:
 *
 *   readonly photos = new BusinessPhotos('create_business_upload');
 *   this.photos.fill(profile);
 *   const wrong = this.photos.firstFault();   this.web.editOrgProfile({ profile: this.photos.editBody() }, 'edit-profile');
 */
export class BusinessPhotos {
  readonly uploadPhotosForm = new FormGroup({
    cover_picture: media(),
    organization_Logo: media(),
    is_werehouse: new FormControl<'true' | 'false'>('true', { nonNullable: true, validators: Validators.required }),
    Shop_office: media(),
    werehouse_photos: media(),
    fb_link: text(),
    insta_link: text(),
    linkedin_link: text(),
    twitter_link: text(),
    website_link: text(),
  });
  readonly shop_office_media = new Uploads();
  readonly werehouse_media = new Uploads();
  /** The upload of the logo. Quiet because `uploadBase64File` shows its own error message. */
  readonly uploading = new Sending({ isQuiet: true });

  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private profileId?: string;
  /** The published values, as other businesses see them. */
  private publishedFields: Partial<Profile> = {};
  /** The form's initial values: the published ones with the saved draft on top. */
  private initialFields: Partial<Profile> = {};

  /** `sourcePage`: tells the cover editor where it was opened from. */
  constructor(private readonly sourcePage: 'create_business_upload' | 'edit_business_upload') {
    const { organization_Logo, Shop_office, werehouse_photos } = this.uploadPhotosForm.controls;
    // The profile editor doesn't require photos.
    if (this.isForTier) for (const photos of [organization_Logo, Shop_office]) photos.addValidators(Validators.required);
    this.follow(this.shop_office_media, Shop_office);
    this.follow(this.werehouse_media, werehouse_photos);
  }
  get isForTier(): boolean {
    return this.sourcePage === 'create_business_upload';
  }
  private follow(uploads: Uploads, control: FormControl<MediaItem[]>): void {
    uploads.changed.subscribe(() => control.setValue(uploads.sent.map(file => itemOf(PHOTO, file))));
  }

  get value() {
    return this.uploadPhotosForm.getRawValue();
  }
  get isSending(): boolean {
    return this.uploading.isBusy() || this.shop_office_media.isSending || this.werehouse_media.isSending;
  }

  /** `savedDraft`: the draft that was saved on the platform but not submitted. */
  fill(profile: Profile, savedDraft?: Partial<Profile> | null): void {
    this.profileId = profile._id;
    this.show(profile);
    this.publishedFields = this.editBody();
    this.restore(withoutNulls(savedDraft));
    this.initialFields = this.editBody();
  }
  /** Puts pictures and links added earlier over what the form shows now. */
  restore(typed?: Partial<Profile> | null): void {
    if (typed) this.show({ ...this.editBody(), ...withCoversReversed(typed) });
  }
  private show({ media: pictures, is_warehouse_available, shop_office, warehouse, social_media_links }: Partial<Profile>): void {
    const linkOf = (field: LinkField) => social_media_links?.findLast(({ name }) => name === LINKS[field])?.link ?? '';
    this.uploadPhotosForm.reset(
      {
        cover_picture: ofType(COVER, pictures),
        organization_Logo: ofType(PHOTO, pictures).slice(0, 1),
        is_werehouse: is_warehouse_available ? 'true' : 'false',
        Shop_office: itemsOf(PHOTO, shop_office),
        werehouse_photos: itemsOf(PHOTO, warehouse),
        ...Object.fromEntries((Object.keys(LINKS) as LinkField[]).map(field => [field, linkOf(field)])),
      },
      { emitEvent: false },
    );
    const { Shop_office, werehouse_photos } = this.uploadPhotosForm.controls;
    this.showPhotos(this.shop_office_media, Shop_office);
    this.showPhotos(this.werehouse_media, werehouse_photos);
    this.isWerehouseOptional();
  }
  private showPhotos(uploads: Uploads, control: FormControl<MediaItem[]>): void {
    const items = control.value;
    uploads.clear();
    uploads.restore(items.map(item => ({ ...item, name: '' })));
    control.setValue(items, { emitEvent: false });
  }

  /** Picks and uploads the logo. */
  async pickImage(picked: () => void): Promise<void> {
    if (this.uploading.isBusy()) return;
    const picture = await this.util.imagePicker();
    if (!picture) return;
    await this.uploading.send(async () => {
      const upload = this.util.uploadBase64File(picture);
      void this.util.presentToast(translate('Upload in progress...'), upload);
      const { mediaId: media_id, mediaURL } = await upload;
      picked();
      this.uploadPhotosForm.controls.organization_Logo.setValue([{ media_id, mediaURL, type: PHOTO }]);
      this.uploadPhotosForm.markAsDirty();
    });
  }
  async profileCover(): Promise<void> {
    const { cover_picture } = this.uploadPhotosForm.controls;
    const inputs = { profile_id: this.profileId, source_page: this.sourcePage, businessImage: cover_picture.value };
    const covers = await this.overlays.modal<MediaItem[]>('BusinessCardImageModalPage', inputs);
    if (!covers) return;
    cover_picture.setValue(covers.map(({ media_id, mediaURL, type }) => ({ media_id, mediaURL, type })));
    this.uploadPhotosForm.markAsDirty();
  }
  productPreview(items: readonly MediaItem[]): void {
    const shown = items.map(({ type, media_id, mediaURL }) => ({
      type,
      media_id: { _id: media_id, media_url: mediaURL, location: mediaURL },
    }));
    void this.overlays.modal('PostDetailViewPage', { media: shown });
  }
  /** Requires warehouse photos when a business with a warehouse applies for the next tier. `answer`: the user's new choice. */
  isWerehouseOptional(answer?: string): void {
    const { is_werehouse, werehouse_photos } = this.uploadPhotosForm.controls;
    if (answer) is_werehouse.setValue(answer === 'yes' ? 'true' : 'false');
    werehouse_photos.setValidators(this.isForTier && is_werehouse.value === 'true' ? Validators.required : null);
    werehouse_photos.updateValueAndValidity({ emitEvent: false });
  }

  /** The first validation error; undefined when the form can be submitted. */
  firstFault(): string | undefined {
    this.completeLinks();
    if (this.uploadPhotosForm.invalid) return translate('Kindly fill all mandatory fields');
    // Without a warehouse its photos are hidden, so their failed uploads don't count.
    const shown = this.value.is_werehouse === 'true' ? [this.shop_office_media, this.werehouse_media] : [this.shop_office_media];
    if (shown.some(photos => photos.hasFailed)) return translate('Some files were not uploaded. Try again or remove them.');
    const { value } = this;
    const wrong = LINK_ERRORS.find(([field]) => value[field] && !isValidURL(value[field]));
    if (wrong) this.uploadPhotosForm.controls[wrong[0]].setErrors({ url: true });
    return wrong && translate(wrong[1]);
  }
  /** Adds the missing `https://` to links such as "kaveriagro.test", which others couldn't open without it. */
  completeLinks(): void {
    for (const field of Object.keys(LINKS) as LinkField[]) {
      const control = this.uploadPhotosForm.controls[field];
      const typed = control.value.trim();
      const whole = !typed.includes(':') && isValidURL(`https://${typed}`) ? `https://${typed}` : typed;
      if (whole !== control.value) control.setValue(whole);
      else control.updateValueAndValidity({ emitEvent: false });
    }
  }

  /** The unsaved changes, for a draft on the phone. */
  unsavedChanges(): Partial<Profile> {
    return withCoversReversed(changesOf(this.editBody(), this.initialFields));
  }
  get isChanged(): boolean {
    return Object.keys(this.unsavedChanges()).length > 0;
  }
  /** To be called after a successful save: the current values become the initial ones. */
  markSaved(): void {
    this.initialFields = this.editBody();
  }
  /** The request body for a draft: what differs from the published values or from the saved draft. */
  draftBody(): Partial<Profile> {
    return withCoversReversed(changesOf(this.editBody(), this.publishedFields, this.initialFields));
  }
  /** The request body for an edit. */
  editBody(): Partial<Profile> {
    const { value } = this;
    return {
      warehouse: value.werehouse_photos,
      is_warehouse_available: value.is_werehouse === 'true',
      shop_office: value.Shop_office,
      media: [...value.cover_picture, ...value.organization_Logo],
      social_media_links: (Object.keys(LINKS) as LinkField[]).map(field => ({ name: LINKS[field], link: value[field] || null })),
    } as Partial<Profile>;
  }
}
