import { Component } from '@angular/core';
import { environment } from '@env';
import { query } from '@app/core/address';
import { frameUser, cacheBuster } from '@app/core/frame-bridge';
import { storage } from '@app/core/storage';
import { BaseModule } from '../ui/base.module';
import { FrameComponent } from '../ui/frame.component';

/** Trade news, shown by the platform's embedded module. */
@Component({
  selector: 'app-zoltra-global-news',
  imports: [BaseModule, FrameComponent],
  template: `
    <app-head [title]="'news' | notTranslate" />
    <ion-content [scrollY]="false"><app-frame [address]="address" [title]="'news' | notTranslate" /></ion-content>
  `,
})
export class ZoltraGlobalNewsPage {
  readonly address = environment.zg_news_url + query({ localStorageData: JSON.stringify(reader()), random: cacheBuster() });
}

/** What the news module learns about the user. It gets no access to their session. */
function reader() {
  const { email, organizationPortalName, ...user } = frameUser();
  return { ...user, deviceId: storage.text('deviceId') || null, platform: storage.text('platform') || null, email };
}
