import { Component, computed, inject, input, signal } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { Overlays } from '@app/core/overlays';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import type { NextStep } from '../next-step';
import { HomeChecks } from './home-checks';

const FEW = 4;

/** Tells which proof is still missing, and leads there. Shows nothing when none is. */
@Component({
  selector: 'app-home-checks',
  imports: [IonIcon, NotTranslatePipe],
  host: { '[class.sec]': 'rows().length' },
  template: `@if (rows().length) {
    <div class="list">
      @for (step of others().slice(0, limit()); track $index) {
        <button type="button" (click)="step.open()">
          <span class="grow">
            <b>{{ step.title }}</b>
            @if (step.path) {
              <small>{{ step.text }}</small>
            }
          </span>
          <ion-icon name="chevron-forward-outline" class="s go-i" aria-hidden="true" />
        </button>
      }
      @for (check of checksInSight(); track check.kind) {
        <button type="button" (click)="check.open()">
          <span class="tile">
            @if (check.picture) {
              <img [src]="check.picture" alt="" (error)="check.picture = undefined" />
            } @else {
              <ion-icon [name]="icons[check.kind]" aria-hidden="true" />
            }
          </span>
          <span class="grow">
            <b>{{ check.title }}</b>
            <small>{{ check.text }}</small>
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
  readonly icons = { page: 'business-outline', kyc: 'shield-checkmark-outline', statement: 'document-text-outline' };
  readonly checks = inject(HomeChecks);
  /** All that is due. */
  readonly steps = input<readonly NextStep[]>([]);
  /** What the page shows elsewhere, as its next step. */
  readonly except = input<NextStep>();

  /** How many show before the user wants to see all. */
  readonly limit = signal(FEW);
  private readonly shown = computed(() => this.checks.missing().filter(check => check !== this.except()));
  readonly others = computed(() => this.steps().filter(step => step !== this.except() && step !== this.checks.nextCheck));
  readonly rows = computed(() => [...this.others(), ...this.shown()]);
  readonly checksInSight = computed(() => this.shown().slice(0, Math.max(0, this.limit() - this.others().length)));
  readonly isAboutKyc = computed(() => this.shown().some(check => check.kind === 'kyc'));

  explain(): void {
    void this.overlays.dialog('UserKycInfoDialogComponent');
  }
}
