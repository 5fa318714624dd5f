import { Component, ElementRef, inject, input, type OnChanges, type OnInit, output } from '@angular/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { TabDirective } from './tab.directive';

/** The two looks of a tab page: everybody's, and that of the businesses of tier Silver. */
export type Look = 'all' | 'silver';

/** The head of a tab page. Its segment changes the colour of the whole page. */
@Component({
  selector: 'app-look-head',
  imports: [NotTranslatePipe, TabDirective],
  host: { class: 'look', '[attr.title]': 'null' },
  template: `
    <div class="head">
      <h1>{{ title() }}</h1>
      <ng-content />
    </div>
    @if (look()) {
      <div class="tabs" role="tablist">
        <button [appTab]="look() === 'all'" (click)="choose('all')">
          {{ 'all' | notTranslate }}
        </button>
        <button [appTab]="look() === 'silver'" (click)="choose('silver')">
          {{ 'silver' | notTranslate }}
        </button>
      </div>
    }
  `,
})
export class LookHeadComponent implements OnInit, OnChanges {
  readonly title = input<string | null | undefined>('');
  /** Without a look there is no segment. The page decides: guests may not see what is Silver. */
  readonly look = input<Look>();
  readonly lookChange = output<Look>();

  readonly nativeElement = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  ngOnInit(): void {
    this.colour();
  }
  ngOnChanges(): void {
    this.colour();
  }

  choose(look: Look): void {
    if (look !== this.look()) this.lookChange.emit(look);
  }

  private colour(): void {
    this.nativeElement.parentElement?.classList.toggle('look-silver', this.look() === 'silver');
  }
}
