import { Component, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { LoadedRecord } from '@app/core/loaded-record';
import { serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { language, applyLanguage } from '@app/core/words';
import type { AppLanguage } from '@app/records/hosted';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { LanguagesComponent } from './languages.component';

const PAGE = 'Select Language Page';

/** The navigation state for a page that needs a language: after the choice, the user returns to that page. */
export const backAfterChoice = { state: { leadsBack: true } };

/** Lets the user choose the language of the app. The menu of a business opens `ChooseLanguagePage` instead. */
@Component({
  selector: 'app-select-language',
  imports: [BaseModule, LanguagesComponent],
  templateUrl: './select-language.page.html',
})
export class SelectLanguagePage {
  protected readonly nav = inject(NavController);
  protected readonly util = inject(UtilService);
  private readonly voriz = inject(VorizApiService);
  private readonly _aws = inject(AwsEventService);

  private readonly leadsBack = !!inject(Router).currentNavigation()?.extras.state?.['leadsBack'];

  /** Where the back arrow leads when the back stack is empty. */
  readonly fallbackKey: RouteKey = 'LandingPagePage';
  readonly routingURL = routingURL;
  readonly languageList = new LoadedRecord(this.voriz.getLanguage);
  readonly languageCode = signal(language());
  selectedLaguage?: AppLanguage;
  /** The next page is still being loaded. */
  readonly isNextPageLoading = signal(false);

  selectLanguage(language: AppLanguage): void {
    this.selectedLaguage = language;
    this.languageCode.set(language.code);
  }

  languageConfirm(): void {
    this._aws.triggerTraderEvent(TraderEventType.App_language_changed, { sourcePage: PAGE });
    storage.setText('languageCode', this.languageCode());
    applyLanguage().catch((failure: unknown) => void this.util.presentToast(serverMessage(failure)));
    if (this.leadsBack) void this.nav.pop();
    else this.openNextPage();
  }
  protected openNextPage(): void {
    void this.nav.navigateForward(`/${routingURL.LandingPagePage}`);
  }
}
