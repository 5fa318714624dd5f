import { booleanAttribute, Component, inject, input, model, output } from '@angular/core';
import { tap } from 'rxjs';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import type { LegalType } from '@app/records/lists';
import { PgService } from '@app/services/pg.service';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { TypedOverDirective } from '@app/ui/typed-over.directive';
import { directorCount } from './director-count';

/**
 * Selects the legal type of a business, and the number of directors for types that can have several:
 *
 *   <app-legal-types [(type)]="legalType" [(count)]="directorCount" />
 */
@Component({
  selector: 'app-legal-types',
  imports: [BaseModule, FieldComponent, TypedOverDirective],
  styles: '.list { margin: 16px 0; }',
  template: `
    <h1 id="kind">{{ 'which-kind-of-business' | notTranslate }}</h1>
    <p class="dim">{{ hint() }}</p>
    @if (types.rows().length) {
      <div class="list" role="radiogroup" aria-labelledby="kind">
        @for (entry of types.rows(); track entry._id) {
          @let isChosen = entry._id === type()?._id;
          <button type="button" role="radio" [attr.aria-checked]="isChosen" [disabled]="disabled()" (click)="choose(entry)">
            <b class="grow">{{ entry.legal_type_name || entry.legal_type_key | notTranslate }}</b>
            @if (isChosen) {
              <ion-icon name="checkmark-outline" aria-hidden="true" />
            }
          </button>
        }
      </div>
    } @else if (types.state() === 'failed' || types.isEmpty) {
      <!-- There are always legal types, so an empty list is a fault of the service. -->
      <app-error [error]="types.isEmpty ? { status: 200 } : types.error()" (retry)="types.retry()" />
    } @else {
      <app-skeleton [count]="3" />
    }
    @if (type()?.is_partner && !withoutCount()) {
      <app-field [label]="'how-many-directors' | notTranslate" [hint]="range">
        <input #field appTypedOver type="text" inputmode="numeric" autocomplete="off" [value]="count()" (input)="onCountInput(field)" />
      </app-field>
    }
  `,
})
export class LegalTypesComponent {
  readonly type = model<LegalType>();
  readonly count = model('');
  /** Explains what the choice affects. */
  readonly hint = input('');
  readonly withoutCount = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Emits the loaded types, so that the parent can preselect the business's current one. */
  readonly loaded = output<LegalType[]>();

  private readonly pg = inject(PgService);
  readonly types = new WholeList<LegalType>(() => this.pg.pgBusinessTypeList().pipe(tap(types => this.loaded.emit(types))));

  choose(type: LegalType): void {
    this.type.set(type);
    this.count.set(type.is_partner ? directorCount(this.count(), type) : '1');
  }
  onCountInput(field: HTMLInputElement): void {
    field.value = directorCount(field.value, this.type());
    this.count.set(field.value);
  }
  get range(): string {
    const { minDirectorsCount: min, maxDirectorsCount: max } = this.type() ?? {};
    return min && max ? translate('from-min-to-max', { min, max }) : '';
  }
}
