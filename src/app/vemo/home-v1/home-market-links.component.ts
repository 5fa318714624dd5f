import { Component, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import type { RouteKey } from '@app/services/routing-navigation.modal';

interface MarketLink {
  name: string;
  icon: string;
  page: RouteKey;
}

/** The buttons for requirements, products, businesses and services. */
@Component({
  selector: 'app-home-market-links',
  imports: [IonIcon, NotTranslatePipe],
  template: `
    <nav class="links">
      @for (pair of pairs; track $index) {
        <div>
          @for (link of pair; track link.page) {
            <button type="button" (click)="opened.emit(link)">
              <ion-icon [name]="link.icon" aria-hidden="true" />{{ link.name | notTranslate }}
            </button>
          }
        </div>
      }
    </nav>
  `,
  styles: `
    /* All in one row, or two by two if the words need more room. */
    .links {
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
export class HomeMarketLinksComponent {
  readonly opened = output<MarketLink>();
  readonly pairs: MarketLink[][] = [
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
