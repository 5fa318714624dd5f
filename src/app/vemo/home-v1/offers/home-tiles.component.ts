import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import type { Tile } from '@app/records/hosted';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** Shortcuts to what a business adds to its presence here. */
@Component({
  selector: 'app-home-tiles',
  imports: [IonIcon, NotTranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.sec]': 'isLoading() || tiles().length' },
  template: `
    @if (isLoading() || tiles().length) {
      <div class="sec-h">
        <h2>{{ 'add-to-your-business' | notTranslate }}</h2>
      </div>
      <div class="adds">
        @for (tile of tiles(); track tile.tittle) {
          <button type="button" (click)="opened.emit(tile)">
            <ion-icon name="add-outline" class="s" aria-hidden="true" />{{ tile.tittle | notTranslate }}
          </button>
        } @empty {
          @for (_ of [1, 2, 3, 4]; track $index) {
            <i class="sk"></i>
          }
        }
      </div>
    }
  `,
  styles: `
    .adds {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: 8px;
    }
    .sk {
      height: 48px;
      margin: 0;
    }
    button {
      min-height: 48px;
      display: flex;
      align-items: center;
      gap: 8px;
      padding: 6px 10px;
      border: 1px solid var(--zg-line-field);
      border-radius: var(--zg-r-m);
      font: 600 14px/20px var(--zg-font);
    }
  `,
})
export class HomeTilesComponent {
  readonly tiles = input.required<readonly Tile[]>();
  readonly isLoading = input(false);
  readonly opened = output<Tile>();
}
