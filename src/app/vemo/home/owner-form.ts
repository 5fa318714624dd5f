import { Directive, ElementRef, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { Sending } from '@app/core/sending';
import { translate } from '@app/core/words';
import type { MediaItem, OwnerRecord } from '@app/records/people';
import { UtilService } from '@app/services/util.service';
import type { PhoneValue } from '@app/ui/phone-numbers';
import { toPhoneValue } from '@app/ui/phone-value';

/** The fields of one owner of a business. */
export const ownerFields = (owner?: OwnerRecord) =>
  new FormGroup({
    owner_name: new FormControl(owner?.owner_name ?? '', { nonNullable: true, validators: Validators.required }),
    owner_phone_number: new FormControl<PhoneValue | null>(toPhoneValue(owner?.owner_phone_number)),
    media: new FormControl<MediaItem | ''>(owner?.media ?? '', { nonNullable: true, validators: Validators.required }),
    description: new FormControl(owner?.description ?? '', { nonNullable: true }),
  });
export type OwnerFields = ReturnType<typeof ownerFields>;

export function ownerOf(fields: OwnerFields): OwnerRecord {
  const { owner_name, owner_phone_number: phone, media, description } = fields.getRawValue();
  return {
    owner_name,
    owner_phone_number: { country: phone?.countryCode ?? '', ext: phone?.dialCode ?? '', phone_number: phone?.number ?? '' },
    media: media || undefined,
    description,
  };
}

/** The base of the forms for owners. They save nothing, but close with what the user has entered. */
@Directive()
export abstract class OwnerForm {
  protected readonly util = inject(UtilService);
  protected readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** Busy while a photo is being uploaded or the form is closing. */
  readonly sending = new Sending({ isQuiet: true });
  submitted = false;

  /** Takes the fields and not an index, so that the photo stays with its owner if the user deletes others during the upload. */
  protected async pickPhoto(fields: OwnerFields): Promise<void> {
    if (this.sending.isBusy()) return;
    const picture = await this.util.imagePicker();
    if (!picture) return;
    // `uploadBase64File` shows an alert if the upload fails.
    await this.sending.send(async () => {
      const upload = this.util.uploadBase64File(picture);
      void this.util.presentToast(translate('Upload in progress...'), upload);
      const { mediaId: media_id, mediaURL } = await upload;
      if (!media_id) return void this.util.presentToast(translate('something-went-wrong'));
      fields.controls.media.setValue({ media_id, mediaURL, type: 'display_picture' });
      fields.markAsDirty();
    });
  }
}
