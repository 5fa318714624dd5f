import { ChangeDetectorRef, Directive, effect, inject, input } from '@angular/core';
import { type AbstractControl, ReactiveFormsModule } from '@angular/forms';

/** Forms have no signals: whoever shows one is drawn anew with each change of it. */
@Directive({ selector: '[formGroup],[formControl]' })
export class DrawnForm {
  readonly formGroup = input<AbstractControl>();
  readonly formControl = input<AbstractControl>();

  constructor() {
    const page = inject(ChangeDetectorRef);
    effect(onCleanup => {
      const changes = (this.formGroup() ?? this.formControl())?.events.subscribe(() => page.markForCheck());
      onCleanup(() => changes?.unsubscribe());
    });
  }
}

/** What a template with a form imports, in place of Angular's own module. */
export const FORMS = [ReactiveFormsModule, DrawnForm] as const;
