import { FormControl, FormGroup } from '@angular/forms';
import type { Uploaded } from '@app/core/uploads';
import type { ServiceField, ServiceRequestBody } from '@app/records/services';
import type { OwnRecords, ServiceForm, Step } from './service-forms';

export type StepGroup = FormGroup<Record<string, FormControl<unknown>>>;

/** Builds the controls of a step, with their initial values. */
export function createStepGroup({ controls }: Step, own: OwnRecords): StepGroup {
  const group: StepGroup = new FormGroup<Record<string, FormControl<unknown>>>({});
  for (const [name, { initialValue, validators = [] }] of Object.entries(controls))
    group.addControl(name, new FormControl<unknown>(initialValue?.(own) ?? '', validators));
  const conditions = new Set(Object.values(controls).flatMap(control => control.condition ?? []));
  for (const condition of conditions)
    group.controls[condition].valueChanges.subscribe(choice => {
      for (const [name, control] of Object.entries(controls)) {
        if (control.condition !== condition) continue;
        group.controls[name].setValidators(choice === 'Yes' ? (control.validators ?? []) : []);
        group.controls[name].updateValueAndValidity();
      }
    });
  return group;
}

/** The body of a request for a trade service: all controls that are sent, in the order of the steps in `SERVICE_FORMS`. */
export function createRequestBody(
  form: ServiceForm,
  service_id: string,
  groups: readonly StepGroup[],
  documents: readonly Uploaded[],
): ServiceRequestBody {
  const fields = (step: Step, group: StepGroup): ServiceField[] =>
    Object.entries(step.controls)
      .filter(([, { isLocal }]) => !isLocal)
      .map(([field_name, { convert }]) => {
        const { value } = group.controls[field_name];
        return { field_name, field_value: convert ? convert(value, documents) : value };
      });
  return {
    source_id: form.serviceId ?? service_id,
    source_type: 'dynamic-form',
    field_config: form.steps.flatMap((step, i) => fields(step, groups[i])),
  };
}
