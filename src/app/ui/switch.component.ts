import { Component, input, output } from '@angular/core';

/** An on/off switch; its content is the label. */
@Component({
  selector: 'app-switch',
  styles: `
    :host {
      display: block;
    }
    button {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 16px;
      width: 100%;
      min-height: 52px;
      text-align: start;
    }
    i {
      flex: none;
      width: 44px;
      height: 26px;
      padding: 3px;
      border-radius: 13px;
      background: var(--zg-line-field);
      transition: background 0.15s;
    }
    i::after {
      content: '';
      display: block;
      width: 20px;
      height: 20px;
      border-radius: 50%;
      background: var(--zg-page);
      transition: transform 0.15s;
    }
    [aria-checked='true'] i {
      background: var(--zg-accent);
      &::after {
        transform: translateX(18px);
      }
    }
  `,
  template: `
    <button type="button" role="switch" [attr.aria-checked]="checked()" (click)="turned.emit(!checked())">
      <span><ng-content /></span>
      <i aria-hidden="true"></i>
    </button>
  `,
})
export class SwitchComponent {
  readonly checked = input(false);
  readonly turned = output<boolean>();
}
