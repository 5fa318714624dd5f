import { ChangeDetectionStrategy, ChangeDetectorRef, Component, type DoCheck, EventEmitter, inject, Input, Output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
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
 * its page doesn't listen to isn't there.
 */
@Component({
  selector: 'app-requirement-card',
  imports: [DateAgoPipe, IonIcon, NotTranslatePipe, RequirementTermsComponent, StatusComponent, TierComponent, TileComponent],
  host: { class: 'req', '[class.over]': 'isClosed' },
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './requirement-card.component.html',
  styleUrl: './requirement-card.component.scss',
})
export class RequirementCardComponent implements DoCheck {
  @Input({ required: true }) requirement!: RequirementRecord;
  @Output() readonly opened = new EventEmitter<void>();
  /** The name of the business that asks was tapped. */
  @Output() readonly owner = new EventEmitter<void>();
  /** A proposal or an enquiry, to be written or to be seen again; with one's own requirement, what came in for it. */
  @Output() readonly answer = new EventEmitter<void>();
  @Output() readonly chat = new EventEmitter<void>();
  @Output() readonly more = new EventEmitter<void>();

  private readonly changes = inject(ChangeDetectorRef);
  private seen = '';

  /** Only this changes while a card shows. Hundreds of them would take too long to be looked through each time. */
  ngDoCheck(): void {
    const { status, sended_inquiry, sended_proposal, answer_count, is_to_order } = this.requirement;
    const now = [status, sended_inquiry, sended_proposal, answer_count, is_to_order].join();
    if (now !== this.seen) this.changes.markForCheck();
    this.seen = now;
  }

  get buys(): boolean {
    return this.requirement.requirement_type === 'Buy';
  }
  get isOwn(): boolean {
    return isOwn(this.requirement);
  }
  get isClosed(): boolean {
    return this.requirement.status === 'Closed';
  }
  get isAnswered(): boolean {
    return !!(this.buys ? this.requirement.sended_proposal : this.requirement.sended_inquiry);
  }
  get picture(): string | undefined {
    return firstPicture(this.requirement.media);
  }
  /** How many have answered one's own requirement. */
  get answers(): string {
    const count = this.requirement.answer_count ?? 0;
    if (count > 1) return translate(this.buys ? 'count-proposals' : 'count-enquiries', { count });
    if (count) return translate(this.buys ? 'one-proposal' : 'one-enquiry');
    return translate(this.buys ? 'no-proposals' : 'no-enquiries');
  }
}
