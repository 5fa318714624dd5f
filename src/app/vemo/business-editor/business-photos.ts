import { inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { Overlays } from '@app/core/overlays';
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

/** Others can open it: an address of the web, of a site with a name. */
function isValidURL(link: string): boolean {
  const address = webAddress(link);
  return !!address && /^[^.\s]+(\.[^.\s]+)+$/.test(new URL(address).hostname);
}

const PHOTO = 'display_picture';
const COVER = 'business_card';
const text = () => new FormControl('', { nonNullable: true });
const media = (...rules: (typeof Validators.required)[]) => new FormControl<MediaItem[]>([], { nonNullable: true, validators: rules });

/**
 * The logo, the covers, the photos and the links of a business: the form and its uploads, for the way to the next tier and
 * for the profile editor. Its fields are `app-business-photos`:
 *
 *   readonly photos = new BusinessPhotos('create_business_upload');
 *   this.photos.fill(profile);
 *   const wrong = this.photos.firstFault();   this.web.editOrgProfile(this.photos.change(), 'edit-profile');
 */
export class BusinessPhotos {
  readonly uploadPhotosForm = new FormGroup({
    cover_picture: media(),
    organization_Logo: media(Validators.required),
    is_werehouse: new FormControl<'true' | 'false'>('true', { nonNullable: true, validators: Validators.required }),
    Shop_office: media(Validators.required),
    werehouse_photos: media(),
    fb_link: text(),
    insta_link: text(),
    linkedin_link: text(),
    twitter_link: text(),
    website_link: text(),
  });
  readonly shop_office_media = new Uploads();
  readonly werehouse_media = new Uploads();
  /** The logo is on its way. */
  isPicking = false;

  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private profileId?: string;

  /** `sourcePage`: what the editor of the covers is told of where it was opened. */
  constructor(private readonly sourcePage: 'create_business_upload' | 'edit_business_upload') {
    const { Shop_office, werehouse_photos } = this.uploadPhotosForm.controls;
    this.follow(this.shop_office_media, Shop_office);
    this.follow(this.werehouse_media, werehouse_photos);
  }
  private follow(uploads: Uploads, control: FormControl<MediaItem[]>): void {
    uploads.changed.subscribe(() => control.setValue(uploads.sent.map(file => itemOf(PHOTO, file))));
  }

  get value() {
    return this.uploadPhotosForm.getRawValue();
  }
  get isSending(): boolean {
    return this.isPicking || this.shop_office_media.isSending || this.werehouse_media.isSending;
  }

  /** Takes over what a business or its draft has. A draft keeps the covers the other way round than they showed. */
  fill(profile: Profile, source: Partial<Profile> = profile): void {
    this.profileId = profile._id;
    const covers = ofType(COVER, source.media);
    const form = this.uploadPhotosForm;
    const links = Object.fromEntries((source.social_media_links ?? []).map(({ name, link }) => [name, link ?? '']));
    const linksByField = (Object.keys(LINKS) as Link[]).filter(field => LINKS[field] in links).map(field => [field, links[LINKS[field]]]);
    this.restore({
      cover_picture: source === profile ? covers : covers.reverse(),
      organization_Logo: ofType(PHOTO, source.media).slice(0, 1),
      is_werehouse: source.is_warehouse_available ? 'true' : 'false',
      Shop_office: itemsOf(PHOTO, source.shop_office),
      werehouse_photos: itemsOf(PHOTO, source.warehouse),
      ...Object.fromEntries(linksByField),
    });
    form.markAsPristine();
  }
  /** Puts the form's own values back, as they were kept. */
  restore(values: Partial<BusinessPhotos['value']>): void {
    this.uploadPhotosForm.patchValue(values, { emitEvent: false });
    const { Shop_office, werehouse_photos } = this.uploadPhotosForm.controls;
    this.show(this.shop_office_media, Shop_office);
    this.show(this.werehouse_media, werehouse_photos);
    this.isWerehouseOptional();
  }
  private show(uploads: Uploads, control: FormControl<MediaItem[]>): void {
    const items = control.value;
    uploads.clear();
    uploads.restore(items.map(item => ({ ...item, name: '' })));
    control.setValue(items, { emitEvent: false });
  }

  /** The logo. */
  async pickImage(picked: () => void): Promise<void> {
    if (this.isPicking) return;
    const picture = await this.util.imagePicker();
    if (!picture) return;
    this.isPicking = true;
    const upload = this.util.uploadBase64File(picture);
    void this.util.presentToast(translate('Upload in progress...'), upload);
    try {
      const { mediaId: media_id, mediaURL } = await upload;
      picked();
      this.uploadPhotosForm.controls.organization_Logo.setValue([{ media_id, mediaURL, type: PHOTO }]);
      this.uploadPhotosForm.markAsDirty();
    } catch {
      // The upload has said so itself.
    } finally {
      this.isPicking = false;
    }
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
  /** Whoever has a warehouse shows it. `answer`: what the user has just chosen. */
  isWerehouseOptional(answer?: string): void {
    const { is_werehouse, werehouse_photos } = this.uploadPhotosForm.controls;
    if (answer) is_werehouse.setValue(answer === 'yes' ? 'true' : 'false');
    werehouse_photos.setValidators(is_werehouse.value === 'true' ? Validators.required : null);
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

  /** What a change of the business sends, and what a draft keeps. */
  change(covers = this.value.cover_picture): { profile: object } {
    const { value } = this;
    return {
      profile: {
        warehouse: value.werehouse_photos,
        is_warehouse_available: value.is_werehouse === 'true',
        shop_office: value.Shop_office,
        media: [...covers, ...value.organization_Logo],
        social_media_links: (Object.keys(LINKS) as Link[]).map(field => ({ name: LINKS[field], link: value[field] || null })),
      },
    };
  }
}
