import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { sanitiseRichText } from '@app/core/rich-text';
import { Outside } from '@app/device/outside';

/**
 * A text with simple markup. Texts by users keep only formatting such as bold and lists: classes, pictures and links
 * are removed. Links in texts hosted by the platform open outside the app or on a page of their own, never in place of
 * the app.
 */
@Component({
  selector: 'app-text',
  encapsulation: ViewEncapsulation.None,
  host: { '[innerHTML]': 'shown()', '(click)': 'follow($event)' },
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
  /** A text written by a user. */
  readonly text = input<string | null>();
  /** A text from the platform itself. */
  readonly hosted = input<string | null>();
  readonly shown = computed(() => this.hosted() ?? sanitiseRichText(this.text()));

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
