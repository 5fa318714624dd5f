import { Component, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import type { PagedList } from '@app/core/paged-list';
import { translate } from '@app/core/words';
import type { ServiceDefinitionRecord } from '@app/records/services';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { serviceIcon, serviceName, serviceText } from './service-texts';

/** A list of the services that the platform offers around a trade. */
@Component({
  selector: 'app-service-rows',
  imports: [IonIcon, ListFrameComponent],
  template: `<app-list-frame [list]="list()" [emptyTitle]="emptyTitle" [errorTitle]="errorTitle">
    <div class="list">
      @for (service of list().rows(); track service._id) {
        <button type="button" (click)="choose.emit(service)">
          <ion-icon [name]="icon(service)" aria-hidden="true" />
          <span class="grow">
            <b>{{ name(service) }}</b>
            <small>{{ text(service) }}</small>
          </span>
          <ion-icon name="chevron-forward-outline" class="s go-i" aria-hidden="true" />
        </button>
      }
    </div>
  </app-list-frame>`,
})
export class ServiceRowsComponent {
  readonly list = input.required<PagedList<ServiceDefinitionRecord>>();
  readonly choose = output<ServiceDefinitionRecord>();

  readonly icon = serviceIcon;
  readonly name = serviceName;
  readonly text = serviceText;
  readonly emptyTitle = translate('no-services');
  readonly errorTitle = translate('services-did-not-load');
}
