import { Component, computed, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { backAfterChoice } from '@app/auth/select-language/select-language.page';
import { storage } from '@app/core/storage';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { TextComponent } from '@app/ui/text.component';

/** How to trade safely, in the language that the user has chosen. */
@Component({
  selector: 'app-safety-guidelines',
  imports: [BaseModule, TextComponent],
  templateUrl: './safety-guidelines.page.html',
  styles: 'h1 { margin-bottom: 16px; }',
})
export class SafetyGuidelinesPage {
  private readonly voriz = inject(VorizApiService);
  private readonly nav = inject(NavController);

  readonly menu = routingURL.MenuPage;
  readonly getSafety = () => this.voriz.getSafetyGuidelines().pipe(map(([document]) => document?.variants ?? []));
  readonly variants = new LoadedRecord(this.getSafety);
  readonly safetyguidelines = computed(() => this.variants.value()?.find(({ language }) => language === storage.text('languageCode')));

  chooseLanguage(): void {
    void this.nav.navigateForward(`/${routingURL.SelectLanguagePage}`, backAfterChoice);
  }
}
