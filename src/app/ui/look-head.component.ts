import { Component, ElementRef, inject, input, type OnChanges, type OnInit, output } from '@angular/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { TabDirective } from './tab.directive';

/** The two views of a tab page, each with its own colour: all businesses and their offers, or only those from Silver up. */
export type TierView = 'all' | 'silver';

/** The header of a tab page. Switching the view changes the colour of the whole page. */
@Component({
  selector: 'app-look-head',
  imports: [NotTranslatePipe, TabDirective],
  host: { class: 'look', '[attr.title]': 'null' },
  template: `
    <div class="head">
      <h1>{{ title() }}</h1>
      <ng-content />
    </div>
    @if (tierView()) {
      <div class="tabs" role="tablist">
        <button [appTab]="tierView() === 'all'" (click)="choose('all')">
          {{ 'all' | notTranslate }}
        </button>
        <button [appTab]="tierView() === 'silver'" (click)="choose('silver')">
          {{ 'silver' | notTranslate }}
        </button>
      </div>
    }
  `,
})
export class LookHeadComponent implements OnInit, OnChanges {
  readonly title = input<string | null | undefined>('');
  /** Without a view there are no tabs. The page decides about each switch, because guests may not see the Silver view. */
  readonly tierView = input<TierView>();
  readonly tierViewChange = output<TierView>();

  readonly nativeElement = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  ngOnInit(): void {
    this.colour();
  }
  ngOnChanges(): void {
    this.colour();
  }

  choose(view: TierView): void {
    if (view !== this.tierView()) this.tierViewChange.emit(view);
  }

  private colour(): void {
    this.nativeElement.parentElement?.classList.toggle('look-silver', this.tierView() === 'silver');
  }
}
