import { booleanAttribute, Component, effect, inject, input, signal } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import type { Country } from '@app/records/lists';
import { isAbroad } from '@app/core/session';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { CountryFieldComponent } from '@app/ui/country-field.component';
import { FieldComponent } from '@app/ui/field.component';
import { PhoneFieldComponent } from '@app/ui/phone-field.component';
import { StepSummaryComponent } from '@app/ui/step-summary.component';
import { companyNameOf, SELLER } from './deal-sides';
import type { StepGroup } from './service-request';
import { FORM_DIRECTIVES } from '@app/ui/forms';

/**
 * The requesting business. Its data is known, so it is only shown, unless something is missing or the user wants to change it. When the
 * business buys the goods, their seller is entered in the same fields.
 */
@Component({
  selector: 'app-own-block',
  imports: [CountryFieldComponent, FieldComponent, NotTranslatePipe, PhoneFieldComponent, FORM_DIRECTIVES, StepSummaryComponent],
  styles: `
    app-step-summary {
      display: block;
      border: 1px solid var(--zg-line-field);
      border-radius: var(--zg-r-m);
      overflow: hidden;
    }
    .lab {
      margin-bottom: 6px;
    }
  `,
  template: `@let group = this.group();
    @let side = this.side();
    <ng-container [formGroup]="group">
      @if (!isOpen()) {
        <div class="lab">{{ 'answers-go-to' | notTranslate }}</div>
        <app-step-summary [title]="nameOf(value(side.name))" (edit)="isOpen.set(true)">{{ value(side.email) }}</app-step-summary>
      } @else {
        <app-field [label]="title | notTranslate">
          <input type="text" [formControlName]="side.name" [attr.autocomplete]="isOther() ? 'off' : 'organization'" enterkeyhint="next" />
        </app-field>
        @if (group.controls[side.country]; as control) {
          <app-country-field
            [country]="country"
            [error]="control.touched && control.invalid ? ('Fill this in' | notTranslate) : null"
            (pick)="countrySingle()"
          />
        }
        <app-field [label]="'email' | notTranslate">
          <input
            type="email"
            [formControlName]="side.email"
            autocapitalize="off"
            [attr.autocomplete]="isOther() ? 'off' : 'email'"
            enterkeyhint="next"
          />
        </app-field>
        <app-field [label]="'phone-number' | notTranslate">
          <app-phone-field [formControlName]="side.phone" [country]="isOther() ? country?.country_code : null" />
        </app-field>
        <app-field [label]="(side === seller && isInIndia ? 'iec-number' : 'registration-number') | notTranslate" optional>
          <input type="text" [formControlName]="side.number" autocomplete="off" />
        </app-field>
      }
    </ng-container>`,
})
export class OwnBlockComponent {
  readonly group = input.required<StepGroup>();
  readonly side = input(SELLER);
  /** Whether the block is the only one in its step. */
  readonly isAlone = input(false);
  /** The block is for the seller from whom the business buys, not for the requesting business. */
  readonly isOther = input(false, { transform: booleanAttribute });

  readonly isOpen = signal(false);
  readonly seller = SELLER;
  readonly isInIndia = !isAbroad();
  readonly nameOf = companyNameOf;
  private readonly overlays = inject(Overlays);

  constructor() {
    // Opened fields stay open, or a field would disappear as soon as its input is valid.
    effect(onCleanup => {
      const { controls, events } = this.group();
      const open = () => {
        const isMissing = Object.values(this.side()).some((name: string) => controls[name]?.invalid);
        if (this.isAlone() || this.isOther() || isMissing) this.isOpen.set(true);
      };
      open();
      const changes = events.subscribe(open);
      onCleanup(() => changes.unsubscribe());
    });
  }
  get title(): string {
    if (this.isOther()) return 'you-buy-from';
    return this.isAlone() ? 'business-name' : 'answers-go-to';
  }
  value(name: string): unknown {
    return this.group().controls[name].value;
  }
  get country(): Country | undefined {
    return (this.group().controls[this.side().country]?.value as Country | '') || undefined;
  }
  async countrySingle(): Promise<void> {
    const country = await this.overlays.modal<Country>('CountrySinglePage');
    if (!country) return;
    const group = this.group();
    group.markAsDirty();
    group.patchValue({ [this.side().country]: country });
  }
}
