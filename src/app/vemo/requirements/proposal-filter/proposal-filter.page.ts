import { Component, inject, Input } from '@angular/core';
import { addIcons } from '@app/core/icons';
import { Overlays } from '@app/core/overlays';
import checkmarkOutline from '@icons/checkmark-outline.svg';

/** In which order the proposals for a requirement stand. Closes with the choice, or with "clear". */
@Component({
  selector: 'app-proposal-filter',
  standalone: false,
  template: `<app-sheet [title]="'sort' | notTranslate" (closed)="close()">
    <div class="list" role="radiogroup" [attr.aria-label]="'sort' | notTranslate">
      @for (order of orders; track order) {
        <button type="button" role="radio" [attr.aria-checked]="filter === order" (click)="filter = order">
          <b class="grow">{{ 'proposals-by-' + order | notTranslate }}</b>
          @if (filter === order) {
            <ion-icon name="checkmark-outline" aria-hidden="true" />
          }
        </button>
      }
    </div>
    <app-act>
      <button class="btn line" type="button" (click)="clear('clear')">{{ 'clear' | notTranslate }}</button>
      <button class="btn" type="button" (click)="save()">{{ 'apply' | notTranslate }}</button>
    </app-act>
  </app-sheet>`,
})
export class ProposalFilterPage {
  private readonly overlays = inject(Overlays);

  @Input() set filterData(order: string | undefined) {
    this.filter = order || 'recency';
  }
  filter = 'recency';
  readonly orders = ['recency', 'price', 'delivery'];

  constructor() {
    addIcons({ checkmarkOutline });
  }

  save(): void {
    this.close(this.filter);
  }
  clear(type: string): void {
    this.close(type);
  }
  close(result?: string): void {
    void this.overlays.close(result);
  }
}
