import { Component, input } from '@angular/core';

/** Replaces a record that can't be shown. */
@Component({
  selector: 'app-not-found',
  imports: [],
  styles: `
    :host {
      display: block;
      margin-top: 48px;
      padding: 0 32px;
      text-align: center;
    }
    img {
      width: 80px;
      height: 80px;
      margin: 0 auto 16px;
    }
    p {
      font: var(--zg-t-l);
      color: var(--zg-ink);
    }
  `,
  template: `
    <img src="assets/empty_state_icon/search.png" alt="" />
    <p>{{ message() }}</p>
  `,
})
export class NotFoundComponent {
  readonly message = input<string | null>();
}
