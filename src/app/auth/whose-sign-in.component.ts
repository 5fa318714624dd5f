import { Component } from '@angular/core';
import { storage } from '@app/core/storage';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/**
 * With which address somebody signs up, as a sentence of its own. Whoever has prepared the phone for them, with theirs, would else get the business
 * that is made there, or that waits under the number that is proven there.
 */
@Component({
  selector: 'app-whose-sign-in',
  imports: [NotTranslatePipe],
  template: `{{ 'log-in-with' | notTranslate: { email } }}`,
})
export class WhoseSignInComponent {
  readonly email = storage.record('user_cred')?.user_email?.email;
}
