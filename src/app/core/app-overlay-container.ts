import { Injectable } from '@angular/core';
import { OverlayContainer } from '@angular/cdk/overlay';
import { topOverlay, zIndex } from './overlay-order';

/**
 * Dialogs and pickers of both component kits over the same page: the last one opened lies on top. The dialogs' kit would
 * put its own into the browser's top layer, where they cover every message and picker that they open.
 */
@Injectable()
export class AppOverlayContainer extends OverlayContainer {
  override getContainerElement(): HTMLElement {
    const container = super.getContainerElement();
    const app = document.querySelector('ion-app');
    if (app) {
      if (container.parentElement !== app) app.append(container);
      container.style.zIndex = String(1 + Math.max(20_000, zIndex(topOverlay())));
    }
    return container;
  }
}
