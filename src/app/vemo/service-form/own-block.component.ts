import { Component, type DoCheck, inject, Input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { Overlays } from '@app/core/overlays';
import type { Country } from '@app/records/lists';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { CountryFieldComponent } from '@app/ui/country-field.component';
import { FieldComponent } from '@app/ui/field.component';
import { PhoneFieldComponent } from '@app/ui/phone-field.component';
import { StepSummaryComponent } from '@app/ui/step-summary.component';
import type { StepGroup } from './service-request';

/** Who asks. It is known, so it is only shown, unless something is missing or somebody wants it otherwise. */
@Component({
  selector: 'app-own-block',
  imports: [CountryFieldComponent, FieldComponent, NotTranslatePipe, PhoneFieldComponent, ReactiveFormsModule, StepSummaryComponent],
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
  template: `<ng-container [formGroup]="group">
    @let own = group.getRawValue();
    @if (!isOpen) {
      <div class="lab">{{ 'answers-go-to' | notTranslate }}</div>
      <app-step-summary [title]="text(own['exporter_company_name'])" (edit)="isOpen = true">
        {{ own['exporter_company_email'] }}
      </app-step-summary>
    } @else {
      <app-field [label]="'business-name' | notTranslate">
        <input type="text" formControlName="exporter_company_name" autocomplete="organization" enterkeyhint="next" />
      </app-field>
      <app-field [label]="'email' | notTranslate">
        <input type="email" formControlName="exporter_company_email" autocapitalize="off" autocomplete="email" enterkeyhint="next" />
      </app-field>
      <app-field [label]="'phone-number' | notTranslate">
        <app-phone-field formControlName="exporter_phone_number" />
      </app-field>
      <app-field [label]="'iec-number' | notTranslate" optional>
        <input type="text" formControlName="exporter_iec_code" autocomplete="off" />
      </app-field>
      @if (group.controls['exporter_country']) {
        <app-country-field [country]="country" [error]="country ? null : ('Fill this in' | notTranslate)" (pick)="countrySingle()" />
      }
    }
  </ng-container>`,
})
export class OwnBlockComponent implements DoCheck {
  @Input({ required: true }) group!: StepGroup;
  /** It is all that the step shows. */
  @Input() isAlone = false;

  isOpen = false;
  readonly text = (value: unknown): string => (typeof value === 'string' ? value : '');
  private readonly overlays = inject(Overlays);

  /** Fields that have shown stay, or one would vanish while it is typed in. */
  ngDoCheck(): void {
    const { controls } = this.group;
    this.isOpen ||= this.isAlone || Object.keys(controls).some(name => name.startsWith('exporter_') && controls[name].invalid);
  }
  get country(): Country | undefined {
    return (this.group.controls['exporter_country'].value as Country | '') || undefined;
  }
  async countrySingle(): Promise<void> {
    const country = await this.overlays.modal<Country>('CountrySinglePage');
    if (country) this.group.patchValue({ exporter_country: country });
  }
}
