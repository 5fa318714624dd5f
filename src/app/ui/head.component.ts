import { Component, ElementRef, inject, input, type OnDestroy, type OnInit, signal } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { NavController } from '@ionic/angular/nav-controller';
import { AppLife, BACK_PRIORITY } from '@app/device/app-life';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { routingURL } from '@app/services/routing-navigation.modal';
import { HairlineDirective } from './hairline.directive';

/**
 * The header of a page, placed before its `ion-content`: a back or close button, a title, and as content at most two
 * icon buttons (`class="ib"`) with an `aria-label`.
 */
@Component({
  selector: 'app-head',
  imports: [IonIcon, NotTranslatePipe],
  hostDirectives: [HairlineDirective],
  host: { class: 'head', '[attr.title]': 'null' },
  template: `
    @if (leave() !== 'none') {
      <button class="ib leave" type="button" [attr.aria-label]="(leave() === 'back' ? 'Back' : 'Close') | notTranslate" (click)="go()">
        <ion-icon [name]="leave() === 'back' ? 'arrow-back-outline' : 'close-outline'" aria-hidden="true" />
      </button>
    }
    @if (title()) {
      <h1 tabindex="-1" (click)="isExpanded.set(!isExpanded())" (keydown.enter)="isExpanded.set(!isExpanded())">
        <span [class.brief]="!isExpanded()">{{ title() }}</span>
        @if (subtitle()) {
          <small
            ><span [class.brief]="!isExpanded()">{{ subtitle() }}</span></small
          >
        } @else if (isSubtitleLoading()) {
          <small>&nbsp;</small>
        }
      </h1>
    }
    <ng-content />
  `,
})
export class HeadComponent implements OnInit, OnDestroy {
  readonly title = input<string | null | undefined>('');
  /** The small second line. */
  readonly subtitle = input<string | null>();
  /** The second line depends on a record that is still loading. Its space is reserved, so that the title doesn't move. */
  readonly isSubtitleLoading = input(false);
  readonly leave = input<'back' | 'cross' | 'none'>('back');
  /** Where the arrow leads if there is no previous page. */
  readonly fallbackPage = input<string>(routingURL.HomePage);
  /** Called by the arrow or cross and by the phone's back button. Without it they go back one page. */
  readonly back = input<() => unknown>();

  /** The title and the second line are cut off after two lines each, until a tap shows the rest. */
  readonly isExpanded = signal(false);

  readonly nativeElement = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly nav = inject(NavController);
  private readonly life = inject(AppLife);
  private unregisterBack?: () => void;

  ngOnInit(): void {
    const leave = (next: () => void) => (this.back() || this.leave() !== 'none' ? void this.go() : next());
    this.unregisterBack = this.life.onBack(BACK_PRIORITY.header, leave, this.nativeElement);
  }
  ngOnDestroy(): void {
    this.unregisterBack?.();
  }

  async go(): Promise<void> {
    const back = this.back();
    if (back) back();
    else if (!(await this.nav.pop())) await this.nav.navigateBack('/' + this.fallbackPage());
  }
}
