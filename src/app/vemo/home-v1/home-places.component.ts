import { Component, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import type { RouteKey } from '@app/services/routing-navigation.modal';

interface Place {
  name: string;
  icon: string;
  page: RouteKey;
}

/** The buttons for requirements, products, businesses and services. */
@Component({
  selector: 'app-home-places',
  imports: [IonIcon, NotTranslatePipe],
  template: `
    <nav class="places">
      @for (pair of pairs; track $index) {
        <div>
          @for (place of pair; track place.page) {
            <button type="button" (click)="opened.emit(place)">
              <ion-icon [name]="place.icon" aria-hidden="true" />{{ place.name | notTranslate }}
            </button>
          }
        </div>
      }
    </nav>
  `,
  styles: `
    /* All in one row, or two by two if the words need more room. */
    .places {
      display: flex;
      flex-wrap: wrap;
      border-bottom: var(--zg-hair);
      overflow: hidden;
    }
    div {
      flex: 1 0 50%;
      min-width: min-content;
      display: flex;
      border-top: var(--zg-hair);
      /* Hides the left border of the first button in each row beyond the edge. */
      margin-left: -1px;
    }
    button {
      flex: 1 0 0;
      min-width: min-content;
      border-left: var(--zg-hair);
      min-height: 84px;
      display: flex;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      gap: 8px;
      padding: 10px 2px;
      font: 600 12px/18px var(--zg-font);
      text-align: center;
      overflow-wrap: normal;
    }
  `,
})
export class HomePlacesComponent {
  readonly opened = output<Place>();
  readonly pairs: Place[][] = [
    [
      { name: 'requirements', icon: 'megaphone-outline', page: 'RequirementsListPage' },
      { name: 'products', icon: 'cube-outline', page: 'ProductsListTabPage' },
    ],
    [
      { name: 'businesses', icon: 'business-outline', page: 'BusinessListPage' },
      { name: 'services', icon: 'construct-outline', page: 'SecuredServicesPage' },
    ],
  ];
}
