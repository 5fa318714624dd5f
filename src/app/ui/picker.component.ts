import {
  type AfterViewInit,
  booleanAttribute,
  Component,
  computed,
  effect,
  type ElementRef,
  input,
  type OnDestroy,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { isChosen, type Identified } from '@app/core/choice';
import type { PagedList } from '@app/core/paged-list';
import { splitAtMatch } from '@app/core/split-at-match';
import { onStepBack } from '@app/core/step-back';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { ActComponent } from './act.component';
import { ErrorComponent } from './error.component';
import { FlagComponent } from './flag.component';
import { ListEndComponent } from './list-end.component';
import { SearchFieldComponent } from './search-field.component';

interface Entry<T> {
  row: T;
  /** The name, split around the part that matches the search. */
  name: [string, string, string];
  note?: string | null;
  flag?: string | null;
}

/** More rows than any phone shows at once. */
const SCREENFUL = 16;

/**
 * The frame of a picker: title, search field, and the rows of a `PagedList`. `choose` emits the tapped row; the page
 * then closes itself, or collects rows in `chosen` until the `buttonText` at the bottom is tapped. Other content shows
 * above the search field, and a button with the class "line" beside the first one.
 */
@Component({
  selector: 'app-picker',
  imports: [IonIcon, ActComponent, ErrorComponent, FlagComponent, ListEndComponent, NotTranslatePipe, SearchFieldComponent],
  host: { class: 'sheet', '[attr.title]': 'null' },
  styles: `
    .search {
      flex: none;
      margin: 0 16px 12px;
    }
    .search[hidden] {
      display: none;
    }
    /* Cuts off a long subtitle, such as a dozen categories, so that the rows stay visible. */
    h1 small {
      display: -webkit-box;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
      overflow: hidden;
    }
    .scroller {
      border-top: var(--zg-hair);
    }
    .list > button {
      min-height: 64px;
    }
    .list > [aria-selected='true'] {
      margin: 0 -16px;
      padding: 10px 16px;
      width: calc(100% + 32px);
      background: var(--zg-accent-tint);
      color: inherit;
    }
    .list > .off {
      color: var(--zg-ink-3);
    }
    .off .cb {
      border-color: var(--zg-line);
      background: var(--zg-wash);
    }
    .none {
      padding: 24px 0;
    }
    mark {
      background: none;
      color: var(--zg-accent);
      font-weight: 800;
    }
    .chosen {
      color: var(--zg-accent);
    }
    .chips {
      margin: -12px -16px 0;
      padding: 10px 16px;
    }
  `,
  template: `
    <div class="grab"></div>
    <header class="head bare">
      @if (canGoBack()) {
        <button class="ib" type="button" [attr.aria-label]="'Back' | notTranslate" (click)="back.emit()">
          <ion-icon name="arrow-back-outline" aria-hidden="true" />
        </button>
      }
      <h1>
        {{ title() }}
        @if (subtitle()) {
          <small>{{ subtitle() }}</small>
        }
      </h1>
      <button class="ib" type="button" [attr.aria-label]="'Close' | notTranslate" (click)="closed.emit()">
        <ion-icon name="close-outline" aria-hidden="true" />
      </button>
    </header>
    <ng-content />
    <app-search-field class="search" [hidden]="!searchable()" [text]="typed()" (textChange)="find($event)" />
    <div class="scroller ion-content-scroll-host" #scroller>
      <div
        class="list"
        role="listbox"
        [inert]="list().state() === 'first'"
        [attr.aria-label]="title()"
        [attr.aria-multiselectable]="isMultiple()"
      >
        @for (entry of entries(); track entry.row._id) {
          @let isChosen = isRowChosen(chosen(), entry.row);
          <button
            type="button"
            role="option"
            [attr.aria-selected]="isChosen"
            [class.off]="!isChosen && isFull()"
            [attr.aria-disabled]="(!isChosen && isFull()) || null"
            (click)="choose.emit(entry.row)"
          >
            @if (flag()) {
              <app-flag [country]="entry.flag" />
            }
            <span class="grow">
              <b
                >{{ entry.name[0] }}<mark>{{ entry.name[1] }}</mark
                >{{ entry.name[2] }}</b
              >
              @if (entry.note) {
                <small>{{ entry.note }}</small>
              }
            </span>
            @if (isMultiple()) {
              <span class="cb" [class.on]="isChosen"></span>
            } @else if (isChosen) {
              <ion-icon name="checkmark" class="chosen" aria-hidden="true" />
            }
          </button>
        }
      </div>
      @if (!list().rows().length) {
        @if (list().state() === 'first') {
          <div aria-hidden="true">
            @for (width of [56, 38, 64, 47, 52, 41, 60, 45]; track $index) {
              <div class="sk-row">
                @if (flag()) {
                  <i class="sk sk-flag"></i>
                }
                <span class="grow"><i class="sk" [style.width.%]="width"></i></span>
              </div>
            }
          </div>
          <p class="late" role="status">{{ 'The connection is slow. We are still trying.' | notTranslate }}</p>
        } @else if (list().state() === 'failed') {
          <app-error [error]="list().error()" (retry)="list().retry()" />
        } @else {
          <div class="none">
            <h2>{{ (!typed() && emptyTitle()) || ('sorry-no-result-found' | notTranslate) }}</h2>
            @if (typed()) {
              <p>“{{ typed() }}”</p>
              <button class="btn line" type="button" (click)="clear()">{{ 'Clear the search' | notTranslate }}</button>
            }
          </div>
        }
      }
      @if (entries().length === list().rows().length) {
        <app-list-end [list]="list()" />
      }
    </div>
    @if (buttonText()) {
      <app-act>
        @if (chips() && chosen().length) {
          <div class="chips" role="group" [attr.aria-label]="'chosen' | notTranslate">
            @for (row of chosenRows(); track row._id) {
              <button class="chip on" type="button" (click)="remove.emit(row)">
                {{ name()(row) }} <ion-icon name="close-outline" class="xs" aria-hidden="true" />
              </button>
            }
          </div>
        }
        <ng-content select=".btn.line" ngProjectAs="button" />
        <button class="btn" type="button" [disabled]="isButtonDisabled()" (click)="apply.emit()">{{ buttonText() }}</button>
      </app-act>
    }
  `,
})
export class PickerComponent<T extends Identified> implements AfterViewInit, OnDestroy {
  readonly title = input<string | null | undefined>('');
  /** What the rows belong to, shown below the title. */
  readonly subtitle = input<string | null>();
  readonly list = input.required<PagedList<T>>();
  /** The name of a row. `note` is its second line, and `flag` the two-letter code of its country. */
  readonly name = input.required<(row: T) => string>();
  /** The message if there is nothing to choose from, even without a search. */
  readonly emptyTitle = input<string | null>();
  readonly note = input<(row: T) => string | null | undefined>();
  readonly flag = input<(row: T) => string | null | undefined>();
  readonly chosen = input<readonly Identified[]>([]);
  readonly isMultiple = input(false, { transform: booleanAttribute });
  /** Shows the chosen rows above the button too, wherever they are in the list. */
  readonly chips = input(false, { transform: booleanAttribute });
  /** With `isMultiple`: no more rows can be selected. `choose` still emits a tap, so that the page can say why. */
  readonly isFull = input(false, { transform: booleanAttribute });
  /** False for a list that is faster to read than to search. */
  readonly searchable = input(true, { transform: booleanAttribute });
  /** Whether a long list opens with the search field focused. */
  readonly offersSearch = input(true, { transform: booleanAttribute });
  readonly canGoBack = input(false, { transform: booleanAttribute });
  /** The text of the button at the bottom; without it there is none. */
  readonly buttonText = input<string | null>();
  readonly isButtonDisabled = input(false, { transform: booleanAttribute });

  readonly choose = output<T>();
  readonly apply = output<void>();
  /** The user tapped a chip to remove its row. */
  readonly remove = output<T>();
  readonly back = output<void>();
  /** The user tapped the close button; the page closes itself. */
  readonly closed = output<void>();

  private readonly search = viewChild.required(SearchFieldComponent);
  private readonly scroller = viewChild.required<ElementRef<HTMLElement>>('scroller');

  readonly isRowChosen = isChosen;
  readonly typed = signal('');
  readonly entries = signal<Entry<T>[]>([]);
  private shownRows?: readonly T[];
  /** The search text that the rows belong to. The user may have typed more since. */
  private matchedText = '';
  private renderTimer?: ReturnType<typeof setTimeout>;
  private isOpen = false;
  private wasSearchOffered = false;

  constructor() {
    onStepBack(
      () => this.canGoBack(),
      () => this.back.emit(),
    );
    effect(() => {
      const list = this.list();
      this.typed.set(untracked(list.search));
      this.scroller().nativeElement.scrollTop = 0;
    });
    effect(() => {
      const rows = this.list().rows();
      untracked(() => this.showRows(rows));
    });
  }

  /** The chosen rows, the latest first so that it is visible. */
  readonly chosenRows = computed(() => [...(this.chosen() as readonly T[])].reverse());

  ngAfterViewInit(): void {
    const modal = this.scroller().nativeElement.closest('ion-modal');
    const opened = () => {
      this.isOpen = true;
      this.offerSearch();
      this.renderMore();
    };
    if (modal) modal.addEventListener('ionModalDidPresent', opened, { once: true });
    else opened();
  }

  /** Shows the first rows of a new list at once. If only a further page was added, the rows that are there stay. */
  private showRows(rows: readonly T[]): void {
    const isLonger = !!this.shownRows?.length && rows[0] === this.shownRows[0];
    this.shownRows = rows;
    this.matchedText = this.typed().trim();
    if (!isLonger) this.entries.set(this.toEntries(rows.slice(0, SCREENFUL)));
    this.offerSearch();
    this.renderMore();
  }

  ngOnDestroy(): void {
    clearTimeout(this.renderTimer);
  }

  find(text: string): void {
    this.typed.set(text);
    this.list().searchFor(text);
    this.scroller().nativeElement.scrollTop = 0;
  }

  clear(): void {
    this.find('');
    this.search().focus();
  }

  /** Focuses the search field of a long list when it opens. A short list is faster to read than to search. */
  private offerSearch(): void {
    const list = this.list();
    if (!this.isOpen || this.wasSearchOffered || !list.rows().length) return;
    this.wasSearchOffered = true;
    if (this.offersSearch() && list.count() > 10) this.search().focus();
  }

  /** Renders the other rows in small batches, because hundreds at once would delay the opening and every tap. */
  private renderMore(): void {
    clearTimeout(this.renderTimer);
    const renderedCount = this.entries().length;
    if (!this.isOpen || renderedCount >= this.list().rows().length) return;
    this.renderTimer = setTimeout(() => {
      const rows = this.list().rows();
      const nextRows = rows.slice(renderedCount, renderedCount + 3 * SCREENFUL);
      this.entries.update(entries => [...entries, ...this.toEntries(nextRows)]);
      this.renderMore();
    }, 20);
  }

  private toEntries(rows: readonly T[]): Entry<T>[] {
    return rows.map(row => ({
      row,
      name: splitAtMatch(this.name()(row), this.matchedText),
      note: this.note()?.(row),
      flag: this.flag()?.(row),
    }));
  }
}
