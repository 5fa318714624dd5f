import { Component, ElementRef, inject, input, type OnDestroy, type OnInit, signal } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { NavController } from '@ionic/angular/nav-controller';
import { AppLife, BACK } from '@app/device/app-life';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { routingURL } from '@app/services/routing-navigation.modal';
import { HairlineDirective } from './hairline.directive';

/**
 * The head of a page, before its `ion-content`: the way out, a title, and at most two icon buttons (`class="ib"`)
 * with their `aria-label` as content.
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
      <h1 tabindex="-1" (click)="isWhole.set(!isWhole())" (keydown.enter)="isWhole.set(!isWhole())">
        <span [class.brief]="!isWhole()">{{ title() }}</span>
        @if (sub()) {
          <small
            ><span [class.brief]="!isWhole()">{{ sub() }}</span></small
          >
        } @else if (isSubComing()) {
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
  readonly sub = input<string | null>();
  /** The small line comes with a record that still loads: its place is kept, so that the title stays where it is. */
  readonly isSubComing = input(false);
  /** A page that other pages lead to has an arrow; a form that opened over a page has a cross. */
  readonly leave = input<'back' | 'cross' | 'none'>('back');
  /** Where the arrow leads when there is no page before this one. */
  readonly home = input<string>(routingURL.HomePage);
  /** What the arrow or cross does, and the phone's own back button with it. Without it the app goes one page back. */
  readonly back = input<() => unknown>();

  /** The title and the small line have two lines each, until a tap shows the rest. */
  readonly isWhole = signal(false);

  readonly nativeElement = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly nav = inject(NavController);
  private readonly life = inject(AppLife);
  private release?: () => void;

  ngOnInit(): void {
    const leave = (next: () => void) => (this.back() || this.leave() !== 'none' ? void this.go() : next());
    this.release = this.life.onBack(BACK.head, leave, this.nativeElement);
  }
  ngOnDestroy(): void {
    this.release?.();
  }

  async go(): Promise<void> {
    const back = this.back();
    if (back) back();
    else if (!(await this.nav.pop())) await this.nav.navigateBack('/' + this.home());
  }
}
