import { inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { changesOf } from '@app/core/changes';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { Uploads } from '@app/core/uploads';
import { translate } from '@app/core/words';
import { webAddress } from '@app/device/outside';
import type { Media, MediaItem, Profile } from '@app/records/people';
import { UtilService } from '@app/services/util.service';

/** The links of a business, in the order in which they are sent, and the names they are kept under. */
export const LINKS = {
  fb_link: 'Facebook',
  insta_link: 'Instagram',
  linkedin_link: 'Linkedin',
  twitter_link: 'Twitter',
  website_link: 'Website',
} as const;
export type Link = keyof typeof LINKS;
const WRONG_LINK: [Link, string][] = [
  ['website_link', 'Enter valid website url'],
  ['insta_link', 'Enter valid instagram url'],
  ['fb_link', 'Enter valid facebook url'],
  ['twitter_link', 'Enter valid twitter url'],
  ['linkedin_link', 'Enter valid linkedin url'],
];

const PHOTO = 'display_picture';
const COVER = 'business_card';

type Stored = Media & { media_id?: { _id?: string; media_url?: string } | string };
/** A picture as forms hold and send it, from a record or from a draft. */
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

/** Drafts hold the covers the other way round than they show. */
const turned = <T extends { type?: string }>(list: readonly T[]): T[] => [
  ...list.filter(({ type }) => type === COVER).reverse(),
  ...list.filter(({ type }) => type !== COVER),
];

/** Others can open it: an address of the web, of a site with a name. */
function isValidURL(link: string): boolean {
  const address = webAddress(link);
  return !!address && /^[^.\s]+(\.[^.\s]+)+$/.test(new URL(address).hostname);
}

const text = () => new FormControl('', { nonNullable: true });
const media = () => new FormControl<MediaItem[]>([], { nonNullable: true });

/**
 * The logo, the covers, the photos and the links of a business: the form and its uploads, for the way to the next tier and
 * for the profile editor. Its fields are `app-business-photos`:
 *
 *   readonly photos = new BusinessPhotos('create_business_upload');
 *   this.photos.fill(profile);
 *   const wrong = this.photos.firstFault();   this.web.editOrgProfile({ profile: this.photos.change() }, 'edit-profile');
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
  /** The logo. A failed upload says so itself. */
  readonly uploading = new Sending({ isQuiet: true });

  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private profileId?: string;
  /** What others see of the business. */
  private onRecord: Partial<Profile> = {};
  /** What the form began with: that, and what was saved for later. */
  private begun: Partial<Profile> = {};

  /** `sourcePage`: what the editor of the covers is told of where it was opened. */
  constructor(private readonly sourcePage: 'create_business_upload' | 'edit_business_upload') {
    const { organization_Logo, Shop_office, werehouse_photos } = this.uploadPhotosForm.controls;
    // On its own page a business may do without them.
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

  /** `later`: what was saved on the platform and not sent. */
  fill(profile: Profile, later?: Partial<Profile> | null): void {
    this.profileId = profile._id;
    this.show(profile);
    this.onRecord = this.fields;
    this.restore(later);
    this.begun = this.fields;
  }
  /** Puts what was added before over what the form shows now. */
  restore(typed?: Partial<Profile> | null): void {
    if (typed) this.show({ ...this.fields, ...typed, ...(typed.media && { media: turned(typed.media) }) });
  }
  private show({ media: pictures, is_warehouse_available, shop_office, warehouse, social_media_links }: Partial<Profile>): void {
    const linkOf = (field: Link) => social_media_links?.find(({ name }) => name === LINKS[field])?.link ?? '';
    this.uploadPhotosForm.reset(
      {
        cover_picture: ofType(COVER, pictures),
        organization_Logo: ofType(PHOTO, pictures).slice(0, 1),
        is_werehouse: is_warehouse_available ? 'true' : 'false',
        Shop_office: itemsOf(PHOTO, shop_office),
        werehouse_photos: itemsOf(PHOTO, warehouse),
        ...Object.fromEntries((Object.keys(LINKS) as Link[]).map(field => [field, linkOf(field)])),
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

  /** The logo. */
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
  /** Whoever has a warehouse shows it on the way to the next tier. `answer`: what the user has just chosen. */
  isWerehouseOptional(answer?: string): void {
    const { is_werehouse, werehouse_photos } = this.uploadPhotosForm.controls;
    if (answer) is_werehouse.setValue(answer === 'yes' ? 'true' : 'false');
    werehouse_photos.setValidators(this.isForTier && is_werehouse.value === 'true' ? Validators.required : null);
    werehouse_photos.updateValueAndValidity({ emitEvent: false });
  }

  /** What is missing or wrong; nothing when all can be sent. */
  firstFault(): string | undefined {
    this.completeLinks();
    if (this.uploadPhotosForm.invalid) return translate('Kindly fill all mandatory fields');
    // Whoever has no warehouse doesn't see its photos.
    const shown = this.value.is_werehouse === 'true' ? [this.shop_office_media, this.werehouse_media] : [this.shop_office_media];
    if (shown.some(photos => photos.hasFailed)) return translate('Some files were not uploaded. Try again or remove them.');
    const { value } = this;
    const wrong = WRONG_LINK.find(([field]) => value[field] && !isValidURL(value[field]));
    if (wrong) this.uploadPhotosForm.controls[wrong[0]].setErrors({ url: true });
    return wrong && translate(wrong[1]);
  }
  /** "kaveriagro.test" is the address that its owner means, but others open only what says how. */
  completeLinks(): void {
    for (const field of Object.keys(LINKS) as Link[]) {
      const control = this.uploadPhotosForm.controls[field];
      const typed = control.value.trim();
      const whole = !typed.includes(':') && isValidURL(`https://${typed}`) ? `https://${typed}` : typed;
      if (whole !== control.value) control.setValue(whole);
      else control.updateValueAndValidity({ emitEvent: false });
    }
  }

  /** What was added and not sent, for a draft. */
  unsent(): Partial<Profile> {
    const { media, ...others } = changesOf(this.fields, this.begun);
    return { ...others, ...(media && { media: turned(media) }) } as Partial<Profile>;
  }
  get isChanged(): boolean {
    return Object.keys(this.unsent()).length > 0;
  }
  /** What a change of the business sends. */
  change(): Partial<Profile> {
    return { ...changesOf(this.fields, this.onRecord), ...changesOf(this.fields, this.begun) };
  }
  /** It was sent: from now on that is on record. */
  saved(): void {
    this.onRecord = this.begun = this.fields;
  }
  private get fields(): Partial<Profile> {
    const { value } = this;
    return {
      warehouse: value.werehouse_photos,
      is_warehouse_available: value.is_werehouse === 'true',
      shop_office: value.Shop_office,
      media: [...value.cover_picture, ...value.organization_Logo],
      social_media_links: (Object.keys(LINKS) as Link[]).map(field => ({ name: LINKS[field], link: value[field] || null })),
    } as Partial<Profile>;
  }
}
