import { Component, inject } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { translate } from '@app/core/words';
import { UtilService } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { ChoicesComponent } from '@app/ui/choices.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { ContainerChoice } from '../../service-form/container-choice';

/** Picks a container type: `overlays.modal<Choice>('SelectContainerListPage')`. */
@Component({
  selector: 'app-select-container-list',
  imports: [BaseModule, ChoicesComponent, SheetComponent],
  template: `<app-sheet [title]="'container' | notTranslate" (closed)="dismiss()">
    <div>
      @if (containers.state() === 'failed') {
        <app-error [error]="containers.error()" (retry)="containers.retry()" />
      } @else {
        <app-choices
          [label]="'container-type' | notTranslate"
          [options]="containers.rows()"
          [value]="type()"
          (choose)="selectValue($event)"
        />
      }
    </div>
    <app-act>
      <button class="btn" type="button" (click)="save()">{{ 'save' | notTranslate }}</button>
    </app-act>
  </app-sheet>`,
})
export class SelectContainerListPage extends ContainerChoice {
  private readonly overlays = inject(Overlays);
  private readonly util = inject(UtilService);

  selectValue(type: string): void {
    this.type.set(type);
  }
  save(): void {
    const chosen = this.containers.rows().find(({ category_name }) => category_name === this.type());
    if (!chosen) return void this.util.presentToast(translate('Select Container Type'));
    void this.overlays.close(chosen);
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
