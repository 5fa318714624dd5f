import { Validators } from '@angular/forms';

/** The format of an e-mail address that the forms accept. */
export const EMAIL = /^[A-Za-z0-9._%+-]+@[A-Za-z0-9.-]+\.[A-Za-z]{2,}$/;

export const emailValidators = [Validators.required, Validators.email, Validators.pattern(EMAIL)];
