import { Component, inject, type OnInit, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Latest } from '@app/core/latest';
import { Failure } from '@app/core/server-message';
import type { BenefitSlide, Hosted } from '@app/records/hosted';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { SlidesComponent } from '@app/ui/slides.component';

/** What there is to gain, as slides that move on by themselves. */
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
      } @else if (error()) {
        <app-error [error]="error()" (retry)="load()" />
      } @else {
        <app-skeleton class="sec" kind="text" />
      }
    </ion-content>
    <app-act>
      <button class="btn" type="button" (click)="navigateKYCVerification()">{{ 'how-the-wallet-works' | notTranslate }}</button>
    </app-act>
  `,
})
export class ZoltraPayExploreSildePage implements OnInit {
  private readonly voriz = inject(VorizApiService);
  private readonly nav = inject(NavController);
  readonly task_key = inject(ActivatedRoute).snapshot.queryParamMap.get('task_key');
  private readonly loading = new Latest();

  readonly getsilverBusinessSlides = signal<Hosted<BenefitSlide[]> | BenefitSlide[] | undefined>(undefined);
  readonly getvalue = signal<BenefitSlide[] | undefined>(undefined);
  readonly error = signal<unknown>(undefined);

  ngOnInit(): void {
    this.load();
  }

  load(): void {
    this.error.set(undefined);
    this.loading.run = this.voriz.getbenefitsSlides().subscribe({
      next: answer => {
        this.getsilverBusinessSlides.set(answer);
        if (answer.value?.length) this.getvalue.set(answer.value);
        else this.error.set(new Failure(500));
      },
      error: (failure: unknown) => this.error.set(failure),
    });
  }
  /** The picture of the page, where the answer is a bare list. */
  getmedia(): string | undefined {
    const answer = this.getsilverBusinessSlides();
    return Array.isArray(answer) ? answer.find(({ type }) => type === 'display_picture')?.mediaURL : undefined;
  }
  navigateKYCVerification(): void {
    void this.nav.navigateForward(`/${routingURL.ZoltraPayWorksExplainPage}`);
  }
}
