import { Component, inject } from '@angular/core';
import { personName } from '@app/core/person';
import { firstPicture } from '@app/core/pictures';
import { translate } from '@app/core/words';
import type { AccountManager } from '@app/records/app';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { TileComponent } from '@app/ui/tile.component';
import { HomeTasks } from './home-tasks';

/** The business's account manager at the platform, with unread messages and a chat button. Hidden for a business without one. */
@Component({
  selector: 'app-home-manager',
  imports: [NotTranslatePipe, TileComponent],
  host: { '[class.sec]': '!!manager' },
  template: `
    @if (manager; as person) {
      <button class="row" type="button" (click)="tasks.openChatBottomSheet()">
        <app-tile kind="person" [name]="name(person)" [picture]="picture(person)" />
        <span class="grow">
          <b>{{ name(person) || ('your-account-manager' | notTranslate) }}</b>
          <span class="small dim">{{ about(person) }}</span>
        </span>
        <span class="btn line auto slim">
          {{ 'chat' | notTranslate }}
          @if (tasks.kamCount()) {
            <span class="n"
              >{{ tasks.kamCount() }} <span class="heard">{{ 'unread' | notTranslate }}</span></span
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
  readonly tasks = inject(HomeTasks);

  get manager(): AccountManager | undefined {
    return this.tasks.kamDetails()[0];
  }
  readonly about = ({ kam }: AccountManager) =>
    [personName(kam?.userId) && translate('your-account-manager'), this.tasks.allLanguages()].filter(Boolean).join(' · ');
  readonly name = ({ kam }: AccountManager) => personName(kam?.userId);
  readonly picture = ({ kam }: AccountManager) => firstPicture(kam?.userId?.user_media);
}
