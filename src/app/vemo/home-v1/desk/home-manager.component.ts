import { Component, inject } from '@angular/core';
import { personName } from '@app/core/person';
import { firstPicture } from '@app/core/pictures';
import { translate } from '@app/core/words';
import type { AccountManager } from '@app/records/app';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { TileComponent } from '@app/ui/tile.component';
import { HomeDesk } from './home-desk';

/** The account manager: who it is, what is unread, and the way to a talk. Shows nothing for a business without one. */
@Component({
  selector: 'app-home-manager',
  imports: [NotTranslatePipe, TileComponent],
  host: { '[class.sec]': '!!manager' },
  template: `
    @if (manager; as user) {
      <button class="row" type="button" (click)="desk.openChatBottomSheet()">
        <app-tile kind="person" [name]="name(user)" [picture]="picture(user)" />
        <span class="grow">
          <b>{{ name(user) || ('your-account-manager' | notTranslate) }}</b>
          <span class="small dim">{{ about(user) }}</span>
        </span>
        <span class="btn line auto slim">
          {{ 'chat' | notTranslate }}
          @if (desk.kamCount()) {
            <span class="n"
              >{{ desk.kamCount() }} <span class="heard">{{ 'unread' | notTranslate }}</span></span
            >
          }
        </span>
      </button>
    }
  `,
  styles: `
    button {
      width: 100%;
    }
    b {
      display: block;
      font-weight: 600;
    }
  `,
})
export class HomeManagerComponent {
  readonly desk = inject(HomeDesk);

  get manager(): AccountManager | undefined {
    return this.desk.kamDetails()[0];
  }
  readonly about = (user: AccountManager) =>
    [personName(user.kam?.userId) && translate('your-account-manager'), this.desk.allLanguages()].filter(Boolean).join(' · ');
  readonly name = ({ kam }: AccountManager) => personName(kam?.userId);
  readonly picture = ({ kam }: AccountManager) => firstPicture(kam?.userId?.user_media);
}
