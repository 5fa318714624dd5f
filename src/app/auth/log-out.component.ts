import { Component, inject, input } from '@angular/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { UtilService } from '@app/services/util.service';

/** The way out for whoever has signed in and doesn't want to go on, in an `app-head`. */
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
  /** Asked first, where something typed would be lost. */
  readonly mayLeave = input<() => Promise<boolean> | boolean>();

  private readonly util = inject(UtilService);

  async doLogout(): Promise<void> {
    const mayLeave = this.mayLeave();
    if (!mayLeave || (await mayLeave())) this.util.clearCookie();
  }
}
