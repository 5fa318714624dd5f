import { FormControl, FormGroup } from '@angular/forms';
import { isSame, mayBeUnheard } from '@app/core/colleagues';
import type { Uploaded } from '@app/core/uploads';
import type { ServiceField, ServiceRequestBody, ServiceRequestRecord } from '@app/records/services';
import { type ForOrder, isOfOtherOrder } from './asked-for';
import type { Own, ServiceForm, Step } from './service-forms';

export type StepGroup = FormGroup<Record<string, FormControl<unknown>>>;

/** The controls of a step, with what is known already. */
export function groupOf({ controls }: Step, own: Own): StepGroup {
  const group: StepGroup = new FormGroup<Record<string, FormControl<unknown>>>({});
  for (const [name, { start, rules = [] }] of Object.entries(controls))
    group.addControl(name, new FormControl<unknown>(start?.(own) ?? '', rules));
  const conditions = new Set(Object.values(controls).flatMap(control => control.while ?? []));
  for (const condition of conditions)
    group.controls[condition].valueChanges.subscribe(choice => {
      for (const [name, control] of Object.entries(controls)) {
        if (control.while !== condition) continue;
        group.controls[name].setValidators(choice === 'Yes' ? (control.rules ?? []) : []);
        group.controls[name].updateValueAndValidity();
      }
    });
  return group;
}

/** What the platform gets: every control once that travels, step after step, in the order of the table. */
export function requestOf(
  form: ServiceForm,
  service_id: string,
  groups: readonly StepGroup[],
  documents: readonly Uploaded[],
): ServiceRequestBody {
  const fields = (step: Step, group: StepGroup): ServiceField[] =>
    Object.entries(step.controls)
      .filter(([, { stays }]) => !stays)
      .map(([field_name, { sends }]) => {
        const { value } = group.controls[field_name];
        return { field_name, field_value: sends ? sends(value, documents) : value };
      });
  return {
    source_id: form.service ?? service_id,
    source_type: 'dynamic-form',
    field_config: form.steps.flatMap((step, i) => fields(step, groups[i])),
  };
}

/** What two colleagues say alike who ask for the same thing; how they pack it, or when it shall leave, they may see differently. */
const SAME = ['product_name', 'quantity', 'port_of_loading', 'port_of_destination', 'invoice_amount', 'organization_name'];
const DAY = 864e5;

/** Whether a request of the last day asks for the same, and still counts. */
export function isLike(record: ServiceRequestRecord, sent: ServiceRequestBody & ForOrder): boolean {
  const { field_config, created_at = '', request_status } = record;
  const value = (fields: readonly ServiceField[], name: string) => fields.find(({ field_name }) => field_name === name)?.field_value;
  return (
    request_status !== 'Expired' &&
    !isOfOtherOrder(record, sent) &&
    mayBeUnheard(created_at, DAY) &&
    SAME.every(name => isSame(value(field_config, name), value(sent.field_config, name)))
  );
}
