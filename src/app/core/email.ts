import { Validators } from '@angular/forms';

/** What the forms take for an e-mail address of somebody else. */
export const EMAIL = /^[A-Za-z0-9._%+-]+@[A-Za-z0-9.-]+\.[A-Za-z]{2,4}$/;

export const emailRules = [Validators.required, Validators.email, Validators.pattern(EMAIL)];
