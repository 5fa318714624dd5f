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
 * What a business wants to buy or sell, where it goes and who asks. The card only tells what was tapped; a control that
 * its page has no use for isn't there.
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
  /** The name of the business that asks was tapped. */
  readonly owner = input<() => unknown>();
  /** A proposal or an enquiry, to be written or to be seen again; with one's own requirement, what came in for it. */
  readonly answer = output<void>();
  readonly chat = input<() => unknown>();
  readonly more = input<() => unknown>();

  get buys(): boolean {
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
    return !!(this.buys ? sended_proposal : sended_inquiry);
  }
  get picture(): string | undefined {
    return firstPicture(this.requirement().media);
  }
  /** How many have answered one's own requirement. */
  get answers(): string {
    const count = this.requirement().answer_count ?? 0;
    if (count > 1) return translate(this.buys ? 'count-proposals' : 'count-enquiries', { count });
    if (count) return translate(this.buys ? 'one-proposal' : 'one-enquiry');
    return translate(this.buys ? 'no-proposals' : 'no-enquiries');
  }
}
