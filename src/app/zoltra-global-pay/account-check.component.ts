import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { BankAccount } from '@app/records/wallet';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { StatusComponent } from '@app/ui/status.component';

/**
 * Says of a bank account that nobody is paid there before somebody confirms it, or that its bank hasn't confirmed its number yet: it may be
 * new, or a colleague has changed it. Whoever is about to send money there reads that first.
 */
@Component({
  selector: 'app-account-check',
  imports: [NotTranslatePipe, StatusComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  styles: `
    :host {
      overflow-wrap: anywhere;
    }
  `,
  template: `
    @let known = account();
    @if (known.enteredBy) {
      <app-status tone="wait">{{ 'waits-for-you' | notTranslate }}</app-status>
    } @else if (known.waitsFor) {
      <app-status tone="wait">{{ 'waits-for' | notTranslate: { name: known.waitsFor } }}</app-status>
    } @else if (known.status === 'Pending') {
      <app-status tone="wait">{{ 'being-checked' | notTranslate }}</app-status>
    }
  `,
})
export class AccountCheckComponent {
  readonly account = input.required<Pick<BankAccount, 'status' | 'waitsFor' | 'enteredBy'>>();
}
