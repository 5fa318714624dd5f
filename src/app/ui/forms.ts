import { ChangeDetectorRef, Directive, effect, inject, input } from '@angular/core';
import { type AbstractControl, ReactiveFormsModule } from '@angular/forms';

/** Forms have no signals: draws the part that is being made anew with each change of the control that it shows. */
export function drawnWith(control: () => AbstractControl | null | undefined): void {
  const part = inject(ChangeDetectorRef);
  effect(onCleanup => {
    const changes = control()?.events.subscribe(() => part.markForCheck());
    onCleanup(() => changes?.unsubscribe());
  });
}

@Directive({ selector: '[formGroup],[formControl]' })
export class DrawnForm {
  readonly formGroup = input<AbstractControl>();
  readonly formControl = input<AbstractControl>();

  constructor() {
    drawnWith(() => this.formGroup() ?? this.formControl());
  }
}

/** What a template with a form imports, in place of Angular's own module. */
export const FORMS = [ReactiveFormsModule, DrawnForm] as const;
