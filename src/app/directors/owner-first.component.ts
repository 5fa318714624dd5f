import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { addIcons } from '@app/core/icons';
import { translate } from '@app/core/words';
import { EmptyComponent } from '@app/ui/empty.component';
import personCircleOutline from '@icons/person-circle-outline.svg';

/** In place of a form with which somebody would come to sign for a business: whom they have to ask before. */
@Component({
  selector: 'app-owner-first',
  imports: [EmptyComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-empty
      icon="person-circle-outline"
      [title]="say('owner-goes-first', { name: name() })"
      [text]="say('owner-goes-first-text', { name: name() })"
    />
  `,
})
export class OwnerFirstComponent {
  readonly name = input.required<string>();
  readonly say = translate;

  constructor() {
    addIcons({ personCircleOutline });
  }
}
