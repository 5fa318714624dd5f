import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { LoadedRecord } from '@app/core/loaded-record';
import { AuthService } from '@app/auth/auth.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { TileComponent } from '@app/ui/tile.component';

/** About the platform: what it is, reviews by traders, and its partners. */
@Component({
  selector: 'app-about-zoltra-global',
  imports: [BaseModule, TileComponent],
  templateUrl: './about-zoltra-global.page.html',
  styleUrl: './about-zoltra-global.page.scss',
})
export class AboutZoltraGlobalPage {
  private readonly voriz = inject(VorizApiService);
  private readonly auth = inject(AuthService);
  private readonly nav = inject(NavController);

  readonly menu = routingURL.MenuPage;
  readonly stars = [1, 2, 3, 4, 5];
  readonly slideOptReviews = { initialSlide: 0, slidesPerView: 1.1 };
  readonly slideOptZoltra = { initialSlide: 0, slidesPerView: 1.3 };
  readonly getAboutZoltraGlobal = () => this.voriz.getAboutZoltra('about');
  readonly aboutZoltra = new LoadedRecord(this.getAboutZoltraGlobal);
  readonly bannerImage = () => this.auth.getLoginImage('banner-image');
  /** Optional: the page works without the banner. */
  readonly bannerMedia = new LoadedRecord(this.bannerImage);

  partner(slide_type: string): void {
    const to = this.auth.hasToken() ? [routingURL.ServicePartnerPage, slide_type] : [routingURL.LoginPage];
    void this.nav.navigateForward(['/', ...to]);
  }
}
