import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { backAfterChoice } from '@app/auth/select-language/select-language.page';
import type { Guidelines } from '@app/records/hosted';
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
  readonly safetyguidelines = signal<Guidelines | undefined>(undefined);
  readonly showLoader = signal(true);
  readonly error = signal<unknown>(undefined);

  ionViewWillEnter(): void {
    this.getSafety();
  }

  getSafety(): void {
    this.error.set(undefined);
    this.voriz.getSafetyGuidelines().subscribe({
      next: documents => {
        this.showLoader.set(false);
        const language = storage.text('languageCode');
        if (language) this.safetyguidelines.set(documents?.[0]?.variants?.find(variant => variant.language === language));
      },
      error: (error: unknown) => {
        this.showLoader.set(false);
        this.error.set(error);
      },
    });
  }

  chooseLanguage(): void {
    void this.nav.navigateForward(`/${routingURL.SelectLanguagePage}`, backAfterChoice);
  }
}
