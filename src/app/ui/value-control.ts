import { Directive, signal } from '@angular/core';
import type { ControlValueAccessor } from '@angular/forms';

/** The base class of form controls. A control shows the value passed to `writeValue`, and calls `changed` when the user changes it. */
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
