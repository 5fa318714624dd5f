import { Component, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { firstPicture } from '@app/core/pictures';
import { isOwn } from '@app/core/session';
import { translate } from '@app/core/words';
import type { RequirementRecord } from '@app/records/market';
import { DateAgoPipe } from '@app/services/date-ago.pipe';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { StatusComponent } from '@app/ui/status.component';
import { TierComponent } from '@app/ui/tier.component';
import { TileComponent } from '@app/ui/tile.component';
import { RequirementTermsComponent } from './requirement-terms.component';

/**
 * The card of a requirement: the goods, the destination and the owner. Without `chat` or `more`, that button doesn't
 * show.
 */
@Component({
  selector: 'app-requirement-card',
  imports: [DateAgoPipe, IonIcon, NotTranslatePipe, RequirementTermsComponent, StatusComponent, TierComponent, TileComponent],
  host: { class: 'req', '[class.over]': 'isClosed' },
  templateUrl: './requirement-card.component.html',
  styleUrl: './requirement-card.component.scss',
})
export class RequirementCardComponent {
  readonly requirement = input.required<RequirementRecord>();
  readonly opened = output<void>();
  /** Called when the user taps the name of the owner. */
  readonly owner = input<() => unknown>();
  /** The main button was tapped: to send an answer, to see the sent one, or, as the owner, to see the received ones. */
  readonly answerTapped = output<void>();
  readonly chat = input<() => unknown>();
  readonly more = input<() => unknown>();

  get isDemand(): boolean {
    return this.requirement().requirement_type === 'Buy';
  }
  get isOwn(): boolean {
    return isOwn(this.requirement());
  }
  get isClosed(): boolean {
    return this.requirement().status === 'Closed';
  }
  get isAnswered(): boolean {
    const { sended_proposal, sended_inquiry } = this.requirement();
    return !!(this.isDemand ? sended_proposal : sended_inquiry);
  }
  get picture(): string | undefined {
    return firstPicture(this.requirement().media);
  }
  /** The number of answers to the user's own requirement: "3 proposals". */
  get answerCountText(): string {
    const count = this.requirement().answer_count;
    if (count === undefined) return translate(this.isDemand ? 'see-proposals' : 'see-enquiries');
    if (count > 1) return translate(this.isDemand ? 'count-proposals' : 'count-enquiries', { count });
    if (count) return translate(this.isDemand ? 'one-proposal' : 'one-enquiry');
    return translate(this.isDemand ? 'no-proposals' : 'no-enquiries');
  }
}
