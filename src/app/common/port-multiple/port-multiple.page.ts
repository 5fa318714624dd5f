import { Component, model } from '@angular/core';
import { PortPicker } from '@app/common/port-picker';
import { toggled } from '@app/core/choice';
import { PipeModule } from '@app/pipe.module';
import type { Port } from '@app/records/lists';
import { PickerComponent } from '@app/ui/picker.component';

/** Lets the user choose several ports: `overlays.modal<Port[]>('PortMultiplePage', { heading, country: ids })`. */
@Component({ selector: 'app-port-multiple', imports: [PickerComponent, PipeModule], templateUrl: './port-multiple.page.html' })
export class PortMultiplePage extends PortPicker {
  readonly selected_Port = model<Port[]>([]);

  selectPort(port: Port): void {
    this.selected_Port.set(toggled(this.selected_Port(), port));
  }

  selectedPort(): void {
    void this.overlays.close(this.selected_Port());
  }

  dismiss(): void {
    this.reportPopUp('port Multiple Page');
    void this.overlays.close();
  }
}
