import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Loaded } from '@app/core/loaded';
import { AuthService } from '@app/auth/auth.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { TileComponent } from '@app/ui/tile.component';

/** What the platform is, what traders say of it, and who stands behind it. */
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
  readonly aboutZoltra = new Loaded(this.getAboutZoltraGlobal);
  readonly bannerImage = () => this.auth.getLoginImage('banner-image');
  /** The page is complete without it. */
  readonly bannerMedia = new Loaded(this.bannerImage);

  partner(slide_type: string): void {
    const to = this.auth.hasToken() ? [routingURL.ServicePartnerPage, slide_type] : [routingURL.LoginPage];
    void this.nav.navigateForward(['/', ...to]);
  }
}
