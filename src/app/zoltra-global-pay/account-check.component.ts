import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { StatusComponent } from '@app/ui/status.component';

/**
 * Says of a bank account that its number isn't confirmed yet: it may be new, or a colleague has changed it. Whoever is about to
 * send money there reads that first.
 */
@Component({
  selector: 'app-account-check',
  imports: [NotTranslatePipe, StatusComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (status() === 'Pending') {
      <app-status tone="wait">{{ 'being-checked' | notTranslate }}</app-status>
    }
  `,
})
export class AccountCheckComponent {
  readonly status = input<string>();
}
