import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { from, map } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { SelectLanguagePage } from '@app/auth/select-language/select-language.page';
import { PendingRequest } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { tapMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { LanguagesComponent } from '@app/auth/select-language/languages.component';

/** The language selection that opens from the account menu of a business. Guests get `SelectLanguagePage`. */
@Component({
  selector: 'app-choose-language',
  imports: [BaseModule, LanguagesComponent],
  templateUrl: '../../../auth/select-language/select-language.page.html',
  styles: 'app-head { background: #edf1ff; } .ask { padding-top: 24px; }',
})
export class ChooseLanguagePage extends SelectLanguagePage {
  private readonly auth = inject(AuthService);

  /** "sign-up" continues to the onboarding. No page sets it. */
  readonly mode = (inject(ActivatedRoute).snapshot.params as { mode?: string }).mode;
  override readonly fallbackKey: RouteKey = 'MenuPage';
  private readonly returning = new Sending({ messageFor: tapMessage, waiting: new PendingRequest() });
  override readonly isNextPageLoading = this.returning.isBusy;

  protected override openNextPage(): void {
    if (this.mode === 'sign-up') this.open('NewUserOnboardingPage');
    else if (this.auth.isOrgAvailable()) void this.returnToBusiness();
    else if (storage.record('applicable_products')?.length) this.open('UserOrgSelectionPage');
    // Guests have nothing to set up.
    else this.open(this.auth.hasToken() ? 'NewUserOnboardingPage' : 'HomePage');
  }
  private open(page: RouteKey): void {
    void this.nav.navigateForward(`/${routingURL[page]}`);
  }
  private async returnToBusiness(): Promise<void> {
    // `checkProfileExistance` opens the next page itself. If it fails, the home shows what is stored.
    const hasWorked = await this.returning.send(from(this.auth.checkProfileExistance()).pipe(map(() => true)));
    if (!hasWorked) void this.nav.navigateRoot(`/${routingURL.HomePage}`, { replaceUrl: true });
  }
}
