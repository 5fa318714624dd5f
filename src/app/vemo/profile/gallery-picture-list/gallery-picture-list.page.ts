import { Component, inject, type OnInit, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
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
    <app-head [title]="kind | notTranslate" [home]="home" />
    <ion-content>
      @let photos = this.photos();
      @if (photos?.length) {
        <div class="grid">
          @for (address of photos; track $index) {
            <button type="button" [attr.aria-label]="'photo' | notTranslate" (click)="open($index)">
              <img [src]="address" alt="" loading="lazy" />
            </button>
          }
        </div>
      } @else if (photos) {
        <app-empty icon="images-outline" [title]="'no-photos' | notTranslate" />
      } @else if (error()) {
        <app-error [error]="error()" (retry)="ngOnInit()" />
      } @else {
        <app-skeleton class="sec" [count]="4" />
      }
    </ion-content>
  `,
})
export class GalleryPictureListPage implements OnInit {
  private readonly web = inject(WebService);
  private readonly overlays = inject(Overlays);
  private readonly query = inject(ActivatedRoute).snapshot.queryParamMap;

  readonly home = routingURL.HomePage;
  readonly kind = (this.query.get('type') ?? 'gallery') as PhotoKind;
  private media: Media[] = [];
  readonly photos = signal<string[] | undefined>(undefined);
  readonly error = signal<unknown>(undefined);

  ngOnInit(): void {
    this.error.set(undefined);
    this.web.getProfileDetail(this.query.get('id') ?? '').subscribe({
      next: ({ data }) => {
        this.media = photosOf(data, this.kind);
        this.photos.set(this.media.flatMap(entry => pictureAddress(entry) ?? []));
      },
      error: (failure: unknown) => this.error.set(failure),
    });
  }
  open(at: number): void {
    void this.overlays.modal('PostDetailViewPage', { media: this.media, at });
  }
}
