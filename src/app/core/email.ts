import { Validators } from '@angular/forms';

export const EMAIL = /^[A-Za-z0-9._%+-]+@[A-Za-z0-9.-]+\.[A-Za-z]{2,}$/;

export const emailValidators = [Validators.required, Validators.email, Validators.pattern(EMAIL)];
