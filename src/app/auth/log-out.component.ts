import { Component, inject, input } from '@angular/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { UtilService } from '@app/services/util.service';

/** A log-out button for an `app-head`. */
@Component({
  selector: 'app-log-out',
  imports: [NotTranslatePipe],
  styles: `
    button {
      padding: 0 12px;
    }
  `,
  template: `<button class="link" type="button" (click)="doLogout()">{{ 'log-out' | notTranslate }}</button>`,
})
export class LogOutComponent {
  /** Asks for confirmation first, on pages where the log-out would delete typed text. */
  readonly canLeave = input<() => Promise<boolean> | boolean>();

  private readonly util = inject(UtilService);

  async doLogout(): Promise<void> {
    const canLeave = this.canLeave();
    if (!canLeave || (await canLeave())) this.util.clearCookie();
  }
}
