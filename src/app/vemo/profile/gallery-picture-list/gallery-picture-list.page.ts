import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { pictureAddress } from '@app/core/pictures';
import type { Media } from '@app/records/people';
import { routingURL } from '@app/services/routing-navigation.modal';
import { WebService } from '@app/services/web.service';
import { photosOf, type PhotoKind } from '../profile-detail/photos';
import { BaseModule } from '@app/ui/base.module';

/** All photos of one kind that a business shows. */
@Component({
  selector: 'app-gallery-picture-list',
  imports: [BaseModule],
  styles: `
    .grid {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(150px, 1fr));
      gap: 8px;
      padding: 16px;
    }
    img {
      width: 100%;
      aspect-ratio: 4/3;
      object-fit: cover;
      border-radius: var(--zg-r-m);
    }
  `,
  template: `
    <app-head [title]="kind | notTranslate" [fallbackPage]="fallbackPage" />
    <ion-content>
      @if (media.value(); as media) {
        <div class="grid">
          @for (photo of media; track $index) {
            <button type="button" [attr.aria-label]="'photo' | notTranslate" (click)="open(media, $index)">
              <img [src]="addressOf(photo)" alt="" loading="lazy" />
            </button>
          }
        </div>
        @if (!media.length) {
          <app-empty icon="images-outline" [title]="'no-photos' | notTranslate" />
        }
      } @else {
        <app-awaited [record]="media" />
      }
    </ion-content>
  `,
})
export class GalleryPictureListPage {
  private readonly web = inject(WebService);
  private readonly overlays = inject(Overlays);
  private readonly query = inject(ActivatedRoute).snapshot.queryParamMap;

  readonly fallbackPage = routingURL.HomePage;
  readonly kind = (this.query.get('type') ?? 'gallery') as PhotoKind;
  readonly addressOf = pictureAddress;
  readonly media = new LoadedRecord(() =>
    this.web.getProfileDetail(this.query.get('id') ?? '').pipe(map(({ data }) => photosOf(data, this.kind).filter(pictureAddress))),
  );
  open(media: Media[], at: number): void {
    void this.overlays.modal('PostDetailViewPage', { media, at });
  }
}
