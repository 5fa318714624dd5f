import { EnvironmentInjector, inject, runInInjectionContext, signal } from '@angular/core';
import { storage } from '@app/core/storage';
import { Uploads } from '@app/core/uploads';
import { translate } from '@app/core/words';

/** The pictures of one message. */
class Album extends Uploads {
  readonly caption = signal('');

  override selectDocument(event: Event): void {
    const { files } = event.target as HTMLInputElement;
    if ((files?.length ?? 0) > 5) void this.util.presentToast(translate("Can't share more than 5 images"));
    else super.selectDocument(event);
  }
}

/** They wait here when the user looks elsewhere meanwhile, so they belong to the app, not to the page. */
const albums = new Map<string, Album>();

/** What the user in their business has picked for a chat, and not sent. */
export function albumOf(room: string): Album {
  const key = [storage.text('systemUserId'), storage.record('organization')?._id, room].join('/');
  const album = albums.get(key) ?? runInInjectionContext(inject(EnvironmentInjector), () => new Album());
  albums.set(key, album);
  return album;
}
