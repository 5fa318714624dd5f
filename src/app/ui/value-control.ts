import { Directive, signal } from '@angular/core';
import type { ControlValueAccessor } from '@angular/forms';

/** What every field of a form has to do for its form. The field shows a value that it is given, and tells each `changed` one. */
@Directive()
export abstract class ValueControl<T> implements ControlValueAccessor {
  readonly isDisabled = signal(false);
  touched: () => void = () => undefined;
  protected changed: (value: T) => void = () => undefined;

  abstract writeValue(value: unknown): void;

  registerOnChange(changed: (value: T) => void): void {
    this.changed = changed;
  }
  registerOnTouched(touched: () => void): void {
    this.touched = touched;
  }
  setDisabledState(isDisabled: boolean): void {
    this.isDisabled.set(isDisabled);
  }
}
