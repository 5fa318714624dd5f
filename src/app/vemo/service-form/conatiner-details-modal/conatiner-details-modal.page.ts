import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Overlays } from '@app/core/overlays';
import { translate } from '@app/core/words';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { UtilService } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { ChoicesComponent } from '@app/ui/choices.component';
import { CountUpComponent } from '@app/ui/count-up.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { ContainerChoice } from '../container-choice';
import type { ContainerSelection } from '../form-piece.component';

/** Picks the type and the number of containers. Closes with a `ContainerSelection`. */
@Component({
  selector: 'app-conatiner-details-modal',
  imports: [BaseModule, ChoicesComponent, CountUpComponent, FormsModule, SheetComponent],
  template: `<app-sheet [title]="'container-details' | notTranslate" (closed)="dismiss()">
    <div>
      @if (containers.state() === 'failed') {
        <app-error [error]="containers.error()" (retry)="containers.retry()" />
      } @else {
        <app-choices [label]="'container-type' | notTranslate" [options]="containers.rows()" [value]="type()" (choose)="choose($event)" />
        <app-count-up [label]="'no-of-containers' | notTranslate" [(ngModel)]="count" />
      }
    </div>
    <app-act>
      <button class="btn" type="button" (click)="save()">{{ 'save' | notTranslate }}</button>
    </app-act>
  </app-sheet>`,
})
export class ConatinerDetailsModalPage extends ContainerChoice {
  private readonly overlays = inject(Overlays);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);

  choose(type: string): void {
    this.type.set(type);
    this.count.set('1');
  }
  save(): void {
    const [type, count] = [this.type(), this.count()];
    if (!type) return void this.util.presentToast(translate('Select Container Type'));
    if (!count) return void this.util.presentToast(translate('Enter No.of Containers '));
    void this.overlays.close({ type, count } satisfies ContainerSelection);
  }
  dismiss(): void {
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: 'Freight Forwarding Form Page', userAction: 'Tap on Close' });
    void this.overlays.close();
  }
}
