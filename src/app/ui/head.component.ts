import { Component, ElementRef, EventEmitter, inject, Input, type OnDestroy, type OnInit, Output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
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
    @if (leave !== 'none') {
      <button class="ib leave" type="button" [attr.aria-label]="(leave === 'back' ? 'Back' : 'Close') | notTranslate" (click)="go()">
        <ion-icon [name]="leave === 'back' ? 'arrow-back-outline' : 'close-outline'" aria-hidden="true" />
      </button>
    }
    @if (title) {
      <h1 tabindex="-1" (click)="isWhole = !isWhole" (keydown.enter)="isWhole = !isWhole">
        <span [class.brief]="!isWhole">{{ title }}</span>
        @if (sub) {
          <small
            ><span [class.brief]="!isWhole">{{ sub }}</span></small
          >
        } @else if (isSubComing) {
          <small>&nbsp;</small>
        }
      </h1>
    }
    <ng-content />
  `,
})
export class HeadComponent implements OnInit, OnDestroy {
  @Input() title: string | null | undefined = '';
  /** The small second line. */
  @Input() sub?: string | null;
  /** The small line comes with a record that still loads: its place is kept, so that the title stays where it is. */
  @Input() isSubComing = false;
  /** A page that other pages lead to has an arrow; a form that opened over a page has a cross. */
  @Input() leave: 'back' | 'cross' | 'none' = 'back';
  /** Where the arrow leads when there is no page before this one. */
  @Input() home: string = routingURL.HomePage;
  /** The arrow or cross was tapped, or the phone's own back button, which does the same. Without a listener the app goes one page back. */
  @Output() readonly back = new EventEmitter<void>();

  /** The title and the small line have two lines each, until a tap shows the rest. */
  isWhole = false;

  readonly nativeElement = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly nav = inject(NavController);
  private readonly life = inject(AppLife);
  private release?: () => void;

  ngOnInit(): void {
    const leave = (next: () => void) => (this.back.observed || this.leave !== 'none' ? void this.go() : next());
    this.release = this.life.onBack(BACK.head, leave, this.nativeElement);
  }
  ngOnDestroy(): void {
    this.release?.();
  }

  async go(): Promise<void> {
    if (this.back.observed) this.back.emit();
    else if (!(await this.nav.pop())) await this.nav.navigateBack('/' + this.home);
  }
}
