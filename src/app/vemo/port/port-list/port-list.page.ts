import { Component, input } from '@angular/core';
import { PortPicker } from '@app/common/port-picker';
import { portTag } from '@app/common/ports-by-mode';
import { PipeModule } from '@app/pipe.module';
import type { Port } from '@app/records/lists';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { PickerComponent } from '@app/ui/picker.component';

/** Picks a port: `overlays.modal<Port>('PortListPage', { heading, country: [country], modeOfShip })`. */
@Component({ selector: 'app-port-list', imports: [PickerComponent, PipeModule], templateUrl: './port-list.page.html' })
export class PortListPage extends PortPicker {
  /** The name of the mode of shipment: for air the list shows airports, else seaports. */
  readonly modeOfShip = input<string>();

  protected override get tag(): 'SEA' | 'AIR' {
    return portTag(this.modeOfShip());
  }

  selectPort(port: Port): void {
    // Analytics counts every port picked here as this event, not only those for comparing prices.
    this.report(TraderEventType.Seller_prices_action, { sourcePage: 'Port List', buttonName: port.name });
    void this.overlays.close(port);
  }

  dismiss(): void {
    void this.overlays.close();
  }
}
