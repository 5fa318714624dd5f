import { ChangeDetectionStrategy, Component, inject, input, ViewEncapsulation } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Outside } from '@app/device/outside';

/**
 * A text with simple markup that the platform hosts or other people wrote. The framework takes out whatever could do harm,
 * and a link opens outside the app or on its own page, never in place of the app.
 */
@Component({
  selector: 'app-text',
  changeDetection: ChangeDetectionStrategy.OnPush,
  encapsulation: ViewEncapsulation.None,
  host: { '[innerHTML]': 'text()', '(click)': 'follow($event)' },
  styles: `
    app-text {
      display: block;
      overflow-wrap: anywhere;
      :is(p, ul, ol, h1, h2, h3, h4) + * {
        margin-top: 12px;
      }
      ul,
      ol {
        padding-left: 24px;
      }
      ul {
        list-style: disc;
      }
      ol {
        list-style: decimal;
      }
      li + li {
        margin-top: 8px;
      }
      li::marker {
        color: var(--zg-ink-2);
      }
      a {
        color: var(--zg-accent);
        font-weight: 600;
        text-decoration: underline;
        text-underline-offset: 2px;
      }
    }
  `,
  template: '',
})
export class TextComponent {
  readonly text = input<string | null>();

  private readonly outside = inject(Outside);
  private readonly nav = inject(NavController);

  follow(tap: Event): void {
    const address = (tap.target as Element).closest('a')?.getAttribute('href');
    if (!address || /^(tel|mailto):/i.test(address)) return;
    tap.preventDefault();
    if (address.startsWith('/')) void this.nav.navigateForward(address);
    else this.outside.open(address);
  }
}
