import { Component, DestroyRef, inject, input, type OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { map, type Observable } from 'rxjs';
import { entriesOf } from '@app/core/entries';
import { countryName } from '@app/core/names';
import { Overlays } from '@app/core/overlays';
import type { Country } from '@app/records/lists';
import type { CustomerRecord } from '@app/records/services';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { OrdersService } from '@app/services/orders.service';
import { CountryFieldComponent } from '@app/ui/country-field.component';
import { FieldComponent } from '@app/ui/field.component';
import { PhoneFieldComponent } from '@app/ui/phone-field.component';
import { PickFieldComponent } from '@app/ui/pick-field.component';
import { StepSummaryComponent } from '@app/ui/step-summary.component';
import { SuggestComponent } from '@app/ui/suggest.component';
import { BUYER, companyNameOf } from './deal-sides';
import { buyerFields } from './from-order';
import type { StepGroup } from './service-request';
import { FORM_DIRECTIVES } from '@app/ui/forms';

/** The fields for the buyer of the goods: picked from the business's customers, added to them, or typed. */
@Component({
  selector: 'app-importer-block',
  imports: [
    CountryFieldComponent,
    FieldComponent,
    NotTranslatePipe,
    PhoneFieldComponent,
    PickFieldComponent,
    FORM_DIRECTIVES,
    StepSummaryComponent,
    SuggestComponent,
  ],
  styles: `
    app-step-summary {
      display: block;
      margin-bottom: 20px;
      border: 1px solid var(--zg-line-field);
      border-radius: var(--zg-r-m);
      overflow: hidden;
    }
    .lab {
      margin-bottom: 6px;
    }
    .ways {
      display: flex;
      flex-wrap: wrap;
      gap: 0 20px;
      margin: -16px 0 12px;
    }
  `,
  template: `<ng-container [formGroup]="group()">
    @let typed = group().getRawValue();
    @if (isComplete) {
      <div class="lab">{{ 'you-sell-to' | notTranslate }}</div>
      <app-step-summary [title]="nameOf(typed['importer_company_name'])" action="change" (edit)="showBusinessList()">
        {{ countryName(country) }} · {{ typed['importer_email'] }}
      </app-step-summary>
    } @else {
      @if (typed['importer_company_name_readonly']) {
        <app-pick-field
          [label]="'you-sell-to' | notTranslate"
          [value]="nameOf(typed['importer_company_name'])"
          (pick)="showBusinessList()"
        />
      } @else {
        <app-field [label]="'you-sell-to' | notTranslate">
          <app-suggest formControlName="importer_company_name" [loadSuggestions]="importerBusiness" [name]="nameOf" />
        </app-field>
        <div class="ways">
          <button class="link" type="button" (click)="showBusinessList()">{{ 'choose-importer' | notTranslate }}</button>
          <button class="link" type="button" (click)="addNewBusiness('Add New Importer')">{{ 'add-new-importer' | notTranslate }}</button>
        </div>
      }
      <app-country-field
        [country]="country"
        [error]="isMissing('importer_country') ? ('Fill this in' | notTranslate) : null"
        (pick)="countrySingle()"
      />
      <app-field [label]="'email' | notTranslate">
        <input type="email" formControlName="importer_email" autocapitalize="off" autocomplete="off" enterkeyhint="next" />
      </app-field>
      <app-field [label]="'phone-number' | notTranslate">
        <app-phone-field formControlName="importer_phone_number" [country]="country?.country_code" />
      </app-field>
      <app-field [label]="'registration-number' | notTranslate" optional>
        <input type="text" formControlName="importer_registration_number" autocomplete="off" />
      </app-field>
    }
  </ng-container>`,
})
export class ImporterBlockComponent implements OnInit {
  readonly group = input.required<StepGroup>();
  /** The form's name in analytics events. */
  readonly form = input.required<string>();

  readonly countryName = countryName;
  readonly nameOf = companyNameOf;
  private readonly orders = inject(OrdersService);
  private readonly overlays = inject(Overlays);
  private readonly _aws = inject(AwsEventService);
  private readonly destroyed = inject(DestroyRef);

  get country(): Country | undefined {
    return (this.group().controls['importer_country'].value as Country | '') || undefined;
  }
  /** Whether the data of the buyer is complete. */
  get isComplete(): boolean {
    const { controls } = this.group();
    return !!controls['importer_company_name_readonly'].value && Object.values(BUYER).every((name: string) => controls[name].valid);
  }
  isMissing(name: string): boolean {
    const control = this.group().controls[name];
    return control.touched && control.invalid;
  }

  /** Up to three customers that match the input. Choosing one fills in all its data. */
  readonly importerBusiness = (text: string): Observable<CustomerRecord[]> =>
    this.orders.getCustomerList({ skip: 0, limit: 3, search: text.toLowerCase() }).pipe(map(({ data }) => entriesOf(data)));

  ngOnInit(): void {
    const { importer_company_name: name } = this.group().controls;
    name.valueChanges.pipe(takeUntilDestroyed(this.destroyed)).subscribe(value => {
      const chosen = value as Partial<CustomerRecord> | null;
      // A typed name is only a text, and a customer who was just added comes with nothing but the name.
      if (chosen?._id ?? chosen?.customer_email) this.getImporterDetails(value as CustomerRecord);
    });
  }

  async showBusinessList(): Promise<void> {
    const chosen = await this.overlays.modal<CustomerRecord>('ImporterListPage');
    if (chosen) this.getImporterDetails(chosen);
  }
  getImporterDetails(customer: CustomerRecord): void {
    this.report(customer.company_name);
    this.setCustomer(customer, customer.company_name);
  }
  async addNewBusiness(buttonName: string): Promise<void> {
    this.report(buttonName);
    const added = await this.overlays.modal<CustomerRecord>('AddNewBusinessImporterPage');
    if (added) this.setCustomer(added, { company_name: added.company_name });
  }
  async countrySingle(): Promise<void> {
    const country = await this.overlays.modal<Country>('CountrySinglePage');
    if (country) this.fillIn({ importer_country: country });
  }

  private setCustomer(customer: CustomerRecord, importer_company_name: unknown): void {
    this.fillIn({ importer_company_name, ...buyerFields(customer) });
  }
  private fillIn(values: Record<string, unknown>): void {
    const group = this.group();
    group.markAsDirty();
    group.patchValue(values);
  }
  private report(buttonName: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Service_other_profile, { buttonName, sourcePage: this.form() });
  }
}
