import { Component, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Loaded } from '@app/core/loaded';
import { serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { language, useLanguage } from '@app/core/words';
import type { AppLanguage } from '@app/records/hosted';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { LanguagesComponent } from './languages.component';

const PAGE = 'Select Language Page';

/** For a page that needs a language: the choice leads back to it. */
export const backAfterChoice = { state: { leadsBack: true } };

/** The language of the app's texts, before anybody has signed in. */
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

  /** Where the arrow leads when no page lies below this one. */
  readonly before: RouteKey = 'LandingPagePage';
  readonly routingURL = routingURL;
  readonly languageList = new Loaded(this.voriz.getLanguage);
  readonly languageCode = signal(language());
  selectedLaguage?: AppLanguage;
  /** The next page is still being found. */
  readonly isGoingOn = signal(false);

  selectLanguage(language: AppLanguage): void {
    this.selectedLaguage = language;
    this.languageCode.set(language.code);
  }

  languageConfirm(): void {
    this._aws.triggerTraderEvent(TraderEventType.App_language_changed, { sourcePage: PAGE });
    storage.setText('languageCode', this.languageCode());
    useLanguage().catch((failure: unknown) => void this.util.presentToast(serverMessage(failure)));
    if (this.leadsBack) void this.nav.pop();
    else this.goOn();
  }
  protected goOn(): void {
    void this.nav.navigateForward(`/${routingURL.LandingPagePage}`);
  }
}
