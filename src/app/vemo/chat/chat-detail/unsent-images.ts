import { EnvironmentInjector, inject, runInInjectionContext, signal } from '@angular/core';
import { storage } from '@app/core/storage';
import { Uploads } from '@app/core/uploads';
import { translate } from '@app/core/words';

/** The images picked for one message. */
class UnsentImages extends Uploads {
  readonly caption = signal('');

  override selectDocument(event: Event): void {
    const { files } = event.target as HTMLInputElement;
    if ((files?.length ?? 0) > 5) void this.util.presentToast(translate("Can't share more than 5 images"));
    else super.selectDocument(event);
  }
}

/** Kept outside the page, so that picked images survive when the user leaves the chat for a while. */
const imagesByChat = new Map<string, UnsentImages>();

/** The unsent images of a chat, separate for each user and business. */
export function unsentImagesOf(room: string): UnsentImages {
  const key = [storage.text('systemUserId'), storage.record('organization')?._id, room].join('/');
  const images = imagesByChat.get(key) ?? runInInjectionContext(inject(EnvironmentInjector), () => new UnsentImages());
  imagesByChat.set(key, images);
  return images;
}
