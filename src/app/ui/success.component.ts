import { booleanAttribute, Component, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** The page after something was completed: one sentence, what happens next, and one button. The content can show details. */
@Component({
  selector: 'app-success',
  imports: [IonIcon, NotTranslatePipe],
  host: { '[attr.title]': 'null' },
  styles: `
    :host {
      display: flex;
      flex: 1;
      flex-direction: column;
      min-height: 0;
      overflow: hidden auto;
      padding: var(--ion-safe-area-top, 0) 24px max(20px, var(--ion-safe-area-bottom, 0));
      text-align: center;
      background: #5caa44;
      color: var(--zg-ink);
    }
    .ib {
      align-self: flex-end;
      margin: 6px -16px -50px 0;
    }
    .what {
      flex: 1 0 auto;
      width: 100%;
      max-width: 480px;
      margin: auto;
      padding: 56px 0 24px;
    }
    .tick {
      width: 80px;
      height: 80px;
      margin-bottom: 24px;
      padding: 14px;
      border: 4px solid;
      border-radius: 50%;
      --ionicon-stroke-width: 44px;
    }
    /* Keeps the button visible on small phones. */
    @media (height < 680px) {
      .what {
        padding-top: 32px;
      }
      .tick {
        margin-bottom: 12px;
      }
    }
    h1 {
      font: var(--zg-t-xxl);
      letter-spacing: -0.015em;
      overflow-wrap: anywhere;
      outline: none;
    }
    p {
      margin: 12px 0 0;
      overflow-wrap: anywhere;
    }
    .go {
      flex: none;
      width: 100%;
      max-width: 480px;
      min-height: 52px;
      margin: 0 auto;
      padding: 10px 20px;
      border-radius: 26px;
      background: #fff;
      color: var(--zg-ink);
      font: 700 16px/24px var(--zg-font);
    }
    .bad {
      color: var(--zg-bad);
    }
  `,
  template: `
    @if (close()) {
      <button class="ib" type="button" [attr.aria-label]="'Close' | notTranslate" (click)="close()?.()">
        <ion-icon name="close-outline" aria-hidden="true" />
      </button>
    }
    <div class="what">
      <ion-icon class="tick" name="checkmark-outline" aria-hidden="true" />
      <h1>{{ title() }}</h1>
      @if (text()) {
        <p>{{ text() }}</p>
      }
      <ng-content />
    </div>
    @if (buttonText()) {
      <button class="go" type="button" [class.bad]="isRed()" (click)="leave()">{{ buttonText() }}</button>
    }
  `,
})
export class SuccessComponent {
  readonly title = input.required<string | null | undefined>();
  readonly text = input<string | null>();
  /** The text of the button; without it there is none. */
  readonly buttonText = input<string | null>();
  readonly isRed = input(false, { transform: booleanAttribute });
  /** The user tapped the button. Further taps emit nothing. */
  readonly go = output<void>();
  /** Called by the close button; without it there is none. */
  readonly close = input<() => unknown>();

  private isLeaving = false;

  leave(): void {
    if (this.isLeaving) return;
    this.isLeaving = true;
    this.go.emit();
  }
}
