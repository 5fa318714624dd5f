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
import { has, type Identified } from '@app/core/choice';
import type { PagedList } from '@app/core/paged-list';
import { partAt } from '@app/core/part-at';
import { stepBack } from '@app/core/step-back';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { ActComponent } from './act.component';
import { ErrorComponent } from './error.component';
import { FlagComponent } from './flag.component';
import { ListEndComponent } from './list-end.component';
import { SearchFieldComponent } from './search-field.component';

interface Entry<T> {
  row: T;
  /** The name, parted at the letters that were searched for. */
  name: [string, string, string];
  note?: string | null;
  flag?: string | null;
}

/** More rows than any phone shows at once. */
const SCREENFUL = 16;

/**
 * The frame of every picker: title, search, and the rows of a `PagedList`. It tells which row was tapped; the page
 * closes itself with it, or keeps what is `chosen` until the `button` at the foot is tapped. What else a picker needs
 * stands as content above the search, and a second button, with the class "line", beside the first.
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
    /* Whoever chose a dozen categories still sees the rows. */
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
        @if (about()) {
          <small>{{ about() }}</small>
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
        [attr.aria-multiselectable]="several()"
      >
        @for (entry of entries(); track entry.row._id) {
          @let isChosen = has(chosen(), entry.row);
          <button
            type="button"
            role="option"
            [attr.aria-selected]="isChosen"
            [class.off]="!isChosen && full()"
            [attr.aria-disabled]="(!isChosen && full()) || null"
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
            @if (several()) {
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
            <h2>{{ (!typed() && empty()) || ('sorry-no-result-found' | notTranslate) }}</h2>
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
    @if (button()) {
      <app-act>
        @if (chips() && chosen().length) {
          <div class="chips" role="group" [attr.aria-label]="'chosen' | notTranslate">
            @for (row of picked(); track row._id) {
              <button class="chip on" type="button" (click)="remove.emit(row)">
                {{ name()(row) }} <ion-icon name="close-outline" class="xs" aria-hidden="true" />
              </button>
            }
          </div>
        }
        <ng-content select=".btn.line" ngProjectAs="button" />
        <button class="btn" type="button" [disabled]="buttonOff()" (click)="apply.emit()">{{ button() }}</button>
      </app-act>
    }
  `,
})
export class PickerComponent<T extends Identified> implements AfterViewInit, OnDestroy {
  readonly title = input<string | null | undefined>('');
  /** What the rows belong to, below the title. */
  readonly about = input<string | null>();
  readonly list = input.required<PagedList<T>>();
  /** What a row says: its name, a second line, and the two letters of its country. */
  readonly name = input.required<(row: T) => string>();
  /** What to say when there is nothing to choose from, whatever is searched for. */
  readonly empty = input<string | null>();
  readonly note = input<(row: T) => string | null | undefined>();
  readonly flag = input<(row: T) => string | null | undefined>();
  readonly chosen = input<readonly Identified[]>([]);
  readonly several = input(false, { transform: booleanAttribute });
  /** Shows the choice above the button too, wherever its rows are. */
  readonly chips = input(false, { transform: booleanAttribute });
  /** With `several`: no further row may be ticked. A tap is told all the same, so that the page can say why. */
  readonly full = input(false, { transform: booleanAttribute });
  /** For a list that is quicker read than searched. */
  readonly searchable = input(true, { transform: booleanAttribute });
  /** Whether a long list has the keyboard open at once. */
  readonly offersSearch = input(true, { transform: booleanAttribute });
  readonly canGoBack = input(false, { transform: booleanAttribute });
  /** What the button at the foot says; without it there is none. */
  readonly button = input<string | null>();
  readonly buttonOff = input(false, { transform: booleanAttribute });

  readonly choose = output<T>();
  readonly apply = output<void>();
  /** The cross of a chip was tapped. */
  readonly remove = output<T>();
  readonly back = output<void>();
  /** The cross was tapped: the page closes itself. */
  readonly closed = output<void>();

  private readonly search = viewChild.required(SearchFieldComponent);
  private readonly scroller = viewChild.required<ElementRef<HTMLElement>>('scroller');

  readonly has = has;
  readonly typed = signal('');
  readonly entries = signal<Entry<T>[]>([]);
  private shown?: readonly T[];
  /** What the rows were searched for; the user may have typed on. */
  private found = '';
  private drawing?: ReturnType<typeof setTimeout>;
  private isOpen = false;
  private wasOffered = false;

  constructor() {
    stepBack(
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
      untracked(() => this.take(rows));
    });
  }

  /** The choice, the latest first, where it is seen. */
  readonly picked = computed(() => [...(this.chosen() as readonly T[])].reverse());

  ngAfterViewInit(): void {
    const modal = this.scroller().nativeElement.closest('ion-modal');
    const opened = () => {
      this.isOpen = true;
      this.offerSearch();
      this.drawOn();
    };
    if (modal) modal.addEventListener('ionModalDidPresent', opened, { once: true });
    else opened();
  }

  /** A further page begins with the rows that are there. */
  private take(rows: readonly T[]): void {
    const isLonger = !!this.shown?.length && rows[0] === this.shown[0];
    this.shown = rows;
    this.found = this.typed().trim();
    if (!isLonger) this.entries.set(this.toEntries(rows.slice(0, SCREENFUL)));
    this.offerSearch();
    this.drawOn();
  }

  ngOnDestroy(): void {
    clearTimeout(this.drawing);
  }

  find(text: string): void {
    this.typed.set(text);
    this.list().type(text);
    this.scroller().nativeElement.scrollTop = 0;
  }

  clear(): void {
    this.find('');
    this.search().focus();
  }

  /** A short list is quicker read than searched; in a longer one the user can type at once. */
  private offerSearch(): void {
    const list = this.list();
    if (!this.isOpen || this.wasOffered || !list.rows().length) return;
    this.wasOffered = true;
    if (this.offersSearch() && list.count() > 10) this.search().focus();
  }

  /** Hundreds of rows at once would hold up the opening and every tap, so they follow bit by bit. */
  private drawOn(): void {
    clearTimeout(this.drawing);
    const drawn = this.entries().length;
    if (!this.isOpen || drawn >= this.list().rows().length) return;
    this.drawing = setTimeout(() => {
      this.entries.set([
        ...this.entries(),
        ...this.toEntries(
          this.list()
            .rows()
            .slice(drawn, drawn + 3 * SCREENFUL),
        ),
      ]);
      this.drawOn();
    }, 20);
  }

  private toEntries(rows: readonly T[]): Entry<T>[] {
    return rows.map(row => ({ row, name: partAt(this.name()(row), this.found), note: this.note()?.(row), flag: this.flag()?.(row) }));
  }
}
