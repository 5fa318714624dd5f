import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { Overlays } from '@app/core/overlays';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { Turns } from '@app/ui/in-turn.directive';
import type { NextStep } from '../next-step';
import { HomeChecks, type MissingCheck } from './home-checks';

const FEW = 4;

type Row = NextStep | MissingCheck;
interface Moment {
  all: Row[];
  isLate: boolean;
  visit: number;
}

const isSame = (a: Row, b: Row): boolean => a.button === b.button && ('path' in a && a.path) === ('path' in b && b.path);

/** Tells which proof is still missing, and leads there. Shows nothing when none is. */
@Component({
  selector: 'app-home-checks',
  imports: [IonIcon, NotTranslatePipe],
  host: { '[class.sec]': 'rows().length' },
  template: `@if (rows().length) {
    <div class="list">
      @for (row of rows().slice(0, limit()); track $index) {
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
            @if ('kind' in row || row.path) {
              <small>{{ row.text }}</small>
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
})
export class HomeChecksComponent {
  private readonly overlays = inject(Overlays);
  private readonly turns = inject(Turns);
  readonly icons = { page: 'business-outline', kyc: 'shield-checkmark-outline', statement: 'document-text-outline' };
  readonly checks = inject(HomeChecks);
  /** All that is due. */
  readonly steps = input<readonly NextStep[]>([]);
  /** What the page shows elsewhere, as its next step. */
  readonly except = input<NextStep>();

  /** How many show before the user wants to see all. */
  readonly limit = signal(FEW);
  private readonly all = computed<Row[]>(() => {
    const others = this.steps().filter(step => step !== this.checks.nextCheck);
    return [...others, ...this.checks.missing()].filter(row => row !== this.except());
  });
  /** What comes late shows in the next visit, since it would push down what is in sight. */
  readonly rows = linkedSignal<Moment, Row[]>({
    source: () => ({ all: this.all(), isLate: this.turns.isLate(), visit: this.turns.visit() }),
    computation: ({ all, isLate, visit }, before) =>
      isLate && before?.source.isLate && before.source.visit === visit
        ? all.filter(row => before.value.some(other => isSame(row, other)))
        : all,
  });
  readonly isAboutKyc = computed(() => this.rows().some(row => 'kind' in row && row.kind === 'kyc'));

  explain(): void {
    void this.overlays.dialog('UserKycInfoDialogComponent');
  }
}
