import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { map } from 'rxjs';
import { AskAgain } from '@app/core/ask-again';
import { addIcons } from '@app/core/icons';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { Profile } from '@app/records/people';
import { WebService } from '@app/services/web.service';
import { EmptyComponent } from '@app/ui/empty.component';
import personCircleOutline from '@icons/person-circle-outline.svg';

/** In place of a form with which somebody would come to sign for a business: whom they have to ask before. */
@Component({
  selector: 'app-owner-first',
  imports: [EmptyComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-empty icon="person-circle-outline" [title]="say('owner-goes-first', { name: name() })" [text]="say('owner-goes-first-text')" />
  `,
})
export class OwnerFirstComponent {
  readonly name = input.required<string>();
  /** They have done it, or have named the user: the business as it is on record now. */
  readonly done = output<Profile>();
  readonly say = translate;

  private readonly web = inject(WebService);
  private readonly asking = new AskAgain({
    ask: () =>
      this.web.getProfileDetail(storage.record('sn-org-profile')?._id ?? '').pipe(map(({ data }) => (data.owner_first ? undefined : data))),
    decided: profile => this.done.emit(profile),
  });

  constructor() {
    addIcons({ personCircleOutline });
    this.asking.start();
  }
}
