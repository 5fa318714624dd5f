import { afterRenderEffect, ChangeDetectorRef, Directive, inject, input } from '@angular/core';
import { type AbstractControl, ReactiveFormsModule } from '@angular/forms';

/** Re-renders the calling component whenever the form control changes, because reactive forms have no signals. Call it in a constructor. */
export function refreshOnFormEvents(control: () => AbstractControl | null | undefined): void {
  const part = inject(ChangeDetectorRef);
  // After rendering, because a control inside an `@if` isn't known before.
  afterRenderEffect(onCleanup => {
    const changes = control()?.events.subscribe(() => part.markForCheck());
    onCleanup(() => changes?.unsubscribe());
  });
}

/** Applies `refreshOnFormEvents` to each form and control in a template. */
@Directive({ selector: '[formGroup],[formControl]' })
export class FormRefreshDirective {
  readonly formGroup = input<AbstractControl>();
  readonly formControl = input<AbstractControl>();

  constructor() {
    refreshOnFormEvents(() => this.formGroup() ?? this.formControl());
  }
}

/** For templates with a form; replaces an import of `ReactiveFormsModule`. */
export const FORM_DIRECTIVES = [ReactiveFormsModule, FormRefreshDirective] as const;
