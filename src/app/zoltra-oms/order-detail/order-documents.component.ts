import { Component, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import type { LoadedRecord } from '@app/core/loaded-record';
import { fileName } from '@app/device/files';
import type { OrderDocument } from '@app/records/orders';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { AwaitedComponent } from '@app/ui/awaited.component';
import { EmptyComponent } from '@app/ui/empty.component';

/** The documents that the two sides have added to an order. */
@Component({
  selector: 'app-order-documents',
  imports: [AwaitedComponent, EmptyComponent, IonIcon, NotTranslatePipe],
  styles: ':host { display: contents; }',
  template: `
    @let files = documents().value();
    @if (files?.length) {
      <div class="sec list">
        @for (file of files; track $index) {
          <button type="button" (click)="opened.emit(file)">
            <ion-icon name="document-text-outline" aria-hidden="true" />
            <span class="grow">
              <b>{{ file.documentType | notTranslate }}</b>
              <small>{{ nameOf(file.mediaUrl) }}</small>
            </span>
            <ion-icon name="chevron-forward-outline" class="s go-i" aria-hidden="true" />
          </button>
        }
      </div>
    } @else if (!files) {
      <app-awaited [record]="documents()" />
    } @else {
      <app-empty icon="documents-outline" [title]="'no-order-documents' | notTranslate" [text]="'no-order-documents-text' | notTranslate" />
    }
    <section class="sec">
      <button class="btn line" type="button" (click)="added.emit()">{{ 'add-a-document' | notTranslate }}</button>
    </section>
  `,
})
export class OrderDocumentsComponent {
  readonly documents = input.required<LoadedRecord<OrderDocument[]>>();

  readonly opened = output<OrderDocument>();
  readonly added = output<void>();

  readonly nameOf = fileName;
}
