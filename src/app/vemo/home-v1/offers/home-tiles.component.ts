import { Component, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import type { Tile } from '@app/records/hosted';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { RetryComponent } from '@app/ui/retry.component';

/** Shortcuts on the home, for example to add a product or an order, or to borrow. */
@Component({
  selector: 'app-home-tiles',
  imports: [IonIcon, NotTranslatePipe, RetryComponent],
  template: `
    @if (!isLoading() && !tiles()) {
      <app-retry [height]="69" (retry)="retry.emit()" />
    } @else if (isLoading() || tiles()?.length) {
      <div class="adds" role="group" [attr.aria-label]="'add-to-your-business' | notTranslate">
        @for (tile of tiles(); track tile.tittle) {
          <button type="button" (click)="opened.emit(tile)">
            <ion-icon name="add-outline" class="s" aria-hidden="true" />{{ tile.tittle | notTranslate }}
          </button>
        } @empty {
          @for (_ of [1, 2, 3]; track $index) {
            <i class="sk"></i>
          }
        }
      </div>
    }
  `,
  styles: `
    .adds {
      display: flex;
      gap: 8px;
      overflow-x: auto;
      scrollbar-width: none;
      padding: 12px 16px;
      border-bottom: var(--zg-hair);
    }
    .sk {
      flex: none;
      width: 140px;
      height: 44px;
      margin: 0;
    }
    button {
      flex: none;
      min-height: 44px;
      display: flex;
      align-items: center;
      gap: 6px;
      padding: 6px 12px 6px 8px;
      border: 1px solid var(--zg-line-field);
      border-radius: var(--zg-r-m);
      font: 600 14px/20px var(--zg-font);
    }
  `,
})
export class HomeTilesComponent {
  readonly tiles = input.required<readonly Tile[] | undefined>();
  readonly isLoading = input(false);
  readonly opened = output<Tile>();
  readonly retry = output<void>();
}
