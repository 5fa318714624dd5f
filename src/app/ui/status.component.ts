import { type AfterContentChecked, ChangeDetectionStrategy, Component, ElementRef, inject, input } from '@angular/core';

/** How things stand: done, waiting, under way, failed, or over. */
export type Tone = 'good' | 'wait' | 'info' | 'bad' | 'off';

/** The colour of each state that the services name, as "Order Pending" or "ORDER_PENDING". All others have none. */
const STATES: Partial<Record<Tone, string>> = {
  good: 'ACCEPTED APPROVED BLOCKED CLOSED_OBLIGATIONS_MET COMPLETED ORDER_CONFIRMED ORDERED PAID SUCCESS',
  wait: `AMENDMENT_PENDING CLOSURE_PENDING CONSENT_PENDING DOCUMENT_REJECTED_AND_PENDING_ACTION DRAFT ORDER_PENDING PARTIALLY_PAID
    PAYMENT_SENT REQUESTED UNPAID`,
  info: `APPLICATION_VERIFIED_PENDING_APPROVAL AUTHORISED CLOSURE_INITIATED DOCUMENT_COLLECTED_AND_PENDING_VERIFICATION
    DOCUMENT_TAGGED_AND_PENDING_VERIFICATION DOCUMENT_VERIFIED_AND_PENDING_APPROVAL HELD IN_PROGRESS INITIATED
    MANUAL_VERIFICATION_REQUIRED ORDER_INITIATED PENDING SUBMITTED SUBMITTED_AND_PENDING_APPROVAL UPLOADED`,
  bad: 'DECLINED FAILED ORDER_REJECTED REJECTED REVERSED',
};
const TONES = new Map(Object.entries(STATES).flatMap(([tone, states]) => states.split(/\s+/).map(state => [state, tone as Tone] as const)));

export const toneOf = (state: string | null | undefined): Tone => TONES.get((state ?? '').toUpperCase().replaceAll(' ', '_')) ?? 'off';

/** What is so, as a dot and words: `<app-status tone="wait">Lender is checking</app-status>`. Nothing without the words. */
@Component({
  selector: 'app-status',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class]': '"st " + tone()', '[style.--m]': 'mark()' },
  template: `<ng-content />`,
})
export class StatusComponent implements AfterContentChecked {
  readonly tone = input<Tone>('off');
  /** The colour that a status has for good; it becomes the dot, the words stay readable. */
  readonly mark = input<string | null>();
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  ngAfterContentChecked(): void {
    this.host.hidden = !this.host.textContent.trim();
  }
}
