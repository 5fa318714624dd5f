import { FormControl, FormGroup } from '@angular/forms';
import type { Uploaded } from '@app/core/uploads';
import type { ServiceField, ServiceRequestBody } from '@app/records/services';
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
