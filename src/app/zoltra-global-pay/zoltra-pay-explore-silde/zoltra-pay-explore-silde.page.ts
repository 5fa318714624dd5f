import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { SlidesComponent } from '@app/ui/slides.component';

/** The advantages of the wallet, as slides that advance by themselves. No page links to it. */
@Component({
  selector: 'app-zoltra-pay-explore-silde',
  imports: [BaseModule, SlidesComponent],
  styles: `
    article {
      flex: none;
      width: 100%;
      padding: 16px;
      scroll-snap-align: start;
    }
    img {
      width: 100%;
      height: 220px;
      object-fit: contain;
    }
  `,
  template: `
    <app-head [title]="'wallet' | notTranslate" />
    <ion-content>
      @if (getvalue(); as slides) {
        <app-slides [count]="slides.length">
          @for (slide of slides; track $index) {
            <article>
              @if (slide.mediaURL || getmedia(); as picture) {
                <img [src]="picture" alt="" />
              }
              <h2>{{ slide.title | notTranslate }}</h2>
              <p>{{ slide.text | notTranslate }}</p>
            </article>
          }
        </app-slides>
      } @else {
        <app-awaited [record]="getsilverBusinessSlides"><app-skeleton class="sec" kind="text" /></app-awaited>
      }
    </ion-content>
    <app-act>
      <button class="btn" type="button" (click)="navigateKYCVerification()">{{ 'how-the-wallet-works' | notTranslate }}</button>
    </app-act>
  `,
})
export class ZoltraPayExploreSildePage {
  private readonly voriz = inject(VorizApiService);
  private readonly nav = inject(NavController);
  readonly task_key = inject(ActivatedRoute).snapshot.queryParamMap.get('task_key');

  /** The slides about the wallet, despite the name. */
  readonly getsilverBusinessSlides = new LoadedRecord(() =>
    this.voriz.getbenefitsSlides().pipe(map(answer => (answer.value?.length ? answer : undefined))),
  );
  readonly getvalue = computed(() => this.getsilverBusinessSlides.value()?.value);
  /** The default picture for slides without their own. */
  readonly getmedia = computed(() => this.getvalue()?.find(({ type }) => type === 'display_picture')?.mediaURL);

  navigateKYCVerification(): void {
    void this.nav.navigateForward(`/${routingURL.ZoltraPayWorksExplainPage}`);
  }
}
