import { FormBuilder, Validators } from '@angular/forms';
import { notBlank } from '@app/core/not-blank';
import type { City, Country, Port, State } from '@app/records/lists';
import type { OrderLine } from '@app/records/orders';
import type { PhoneValue } from '@app/ui/phone-numbers';

/** Stricter than the usual check: what the services send letters to. */
const EMAIL = /^[A-Za-z0-9._%+-]+@[A-Za-z0-9.-]+\.[A-Za-z]{2,4}$/;
const some = <T>(): T[] => [];

/** What a line comes to, without the traces that a computer leaves in 3 × 1.1. */
export const amountOf = (quantity: number, rate: number): number => Number((quantity * rate).toPrecision(15));

/** The three steps of a new order: with whom, what for how much, and on which way. */
export function orderForms(form: FormBuilder) {
  return {
    importer_or_exporter_details: form.group({
      business_email: ['', [Validators.required, Validators.email, Validators.pattern(EMAIL)]],
      company_name: ['', notBlank],
      phone_number: [null as PhoneValue | null, Validators.required],
      address_line_one: [''],
      address_line_two: [''],
      country: [null as Country | null, Validators.required],
      state: [null as State | null],
      city: [null as City | null],
      zip_code: [''],
      isReadOnly: [false],
    }),
    order_details: form.group({
      order_type: ['', Validators.required],
      product: [some<OrderLine>(), [Validators.required, Validators.minLength(1)]],
      currency: ['', Validators.required],
      quality_description: ['', notBlank],
      order_amount: [null as number | null, [Validators.required, Validators.min(0.01)]],
      payment_terms: ['', notBlank],
      payment_due_date: [null as string | null],
    }),
    shipping_details: form.group({
      mode_of_shipment: ['', Validators.required],
      port_of_arrival: [some<Port>(), Validators.required],
      port_of_destination: [some<Port>(), Validators.required],
      expected_date_of_arrival: [null as string | null, Validators.required],
      incoterms: ['', Validators.required],
      requiredDocuments: [some<string>(), Validators.required],
      other_description: [''],
    }),
  };
}
