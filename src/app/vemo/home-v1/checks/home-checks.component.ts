import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { Overlays } from '@app/core/overlays';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { PageParts } from '@app/ui/in-turn.directive';
import type { NextStep } from '../next-step';
import { HomeChecks, type MissingCheck } from './home-checks';

const INITIAL_ROWS = 4;

type Row = NextStep | MissingCheck;
interface RowsSource {
  all: Row[];
  isLoading: boolean;
  isLate: boolean;
  visit: number;
}

/** The kind of a row. Several trades can have a step of the same kind. */
function kindOf(row: Row): string {
  if ('kind' in row) return row.button;
  // Their title contains their number.
  if (row.isTasks) return 'tasks';
  return row.path ? row.title : row.button;
}

/** The steps that are due and the checks that are missing, each with a link. Hidden when there are none. */
@Component({
  selector: 'app-home-checks',
  imports: [IonIcon, NotTranslatePipe],
  host: { '[class.sec]': 'rows().length' },
  template: `@if (rows().length) {
    <div class="list" [class.loading]="isLoading()" [inert]="isLoading()">
      @for (row of rows().slice(0, limit()); track $index) {
        @let isTasks = !('kind' in row) && row.isTasks;
        <button type="button" (click)="row.open()">
          @if ('kind' in row) {
            <span class="tile">
              @if (row.picture) {
                <img [src]="row.picture" alt="" (error)="row.picture = undefined" />
              } @else {
                <ion-icon [name]="icons[row.kind]" aria-hidden="true" />
              }
            </span>
          }
          <span class="grow">
            <b>{{ row.title }}</b>
            @if ('kind' in row || row.path || isTasks) {
              <small [class.one-line]="isTasks">{{ row.text }}</small>
            }
          </span>
          <ion-icon name="chevron-forward-outline" class="s go-i" aria-hidden="true" />
        </button>
      }
    </div>
    @if (rows().length > limit()) {
      <button class="link" type="button" (click)="limit.set(rows().length)">{{ 'see-all' | notTranslate }}</button>
    } @else if (isAboutKyc()) {
      <button class="link" type="button" (click)="explain()">{{ 'why-verify-your-business' | notTranslate }}</button>
    }
  }`,
  styles: `
    /* A new text about the tasks must not move the rows below. */
    .one-line {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
    .loading :is(b, small) {
      width: fit-content;
      max-width: 100%;
      clip-path: inset(4px 0 round var(--zg-r-s));
      background: #e4e9e2;
      color: transparent;
    }
  `,
})
export class HomeChecksComponent {
  private readonly overlays = inject(Overlays);
  private readonly pageParts = inject(PageParts);
  readonly icons = { page: 'business-outline', kyc: 'shield-checkmark-outline', statement: 'document-text-outline' };
  readonly checks = inject(HomeChecks);
  /** All steps that are due. */
  readonly steps = input<readonly NextStep[]>([]);
  /** The step that the page already shows at the top. */
  readonly excludedStep = input<NextStep>();
  /** The steps load again. Until then the old rows keep their space, but can't be read. */
  readonly isLoading = input(false);

  /** The number of rows that show before the user taps "See all". */
  readonly limit = signal(INITIAL_ROWS);
  private readonly all = computed<Row[]>(() => {
    const others = this.steps().filter(step => step !== this.checks.nextCheck);
    return [...others, ...this.checks.missing()].filter(row => row !== this.excludedStep());
  });
  /**
   * Rows that load late would push down what the user is looking at. Until the next visit they only take the places of rows of their kind.
   */
  readonly rows = linkedSignal<RowsSource, Row[]>({
    source: () => ({
      all: this.all(),
      isLoading: this.isLoading(),
      isLate: this.pageParts.isTimeUp(),
      visit: this.pageParts.visit(),
    }),
    computation: ({ all, isLoading, isLate, visit }, before) => {
      if (isLoading && before?.value.length) return before.value;
      const isTooLateForMore = isLate && before?.source.isLate && before.source.visit === visit;
      if (!isTooLateForMore) return all;
      const places = before.value.map(kindOf);
      return all.filter(row => {
        const place = places.indexOf(kindOf(row));
        if (place >= 0) places.splice(place, 1);
        return place >= 0;
      });
    },
  });
  readonly isAboutKyc = computed(() => this.rows().some(row => 'kind' in row && row.kind === 'kyc'));

  explain(): void {
    void this.overlays.dialog('UserKycInfoDialogComponent');
  }
}
