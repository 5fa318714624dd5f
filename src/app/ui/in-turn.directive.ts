import {
  booleanAttribute,
  computed,
  Directive,
  effect,
  ElementRef,
  inject,
  Injectable,
  input,
  type OnDestroy,
  type OnInit,
  signal,
  untracked,
} from '@angular/core';
import { Subscription } from 'rxjs';
import { whenOverdue } from '@app/core/response-time.interceptor';

/** How long a part that doesn't respond holds up the parts below it, in milliseconds; longer on a slow connection. */
const PART_TIMEOUT = 3500;

/** Decides when the independently loading parts of a page appear, from top to bottom. For the `providers` of the page. */
@Injectable()
export class PageParts implements OnDestroy {
  private readonly parts = signal<readonly InTurnDirective[]>([]);
  private timer = Subscription.EMPTY;
  /** The waiting time is over: parts no longer wait for those above them. */
  readonly isTimeUp = signal(false);
  /** How often the user has entered the page. */
  readonly visit = signal(0);

  ngOnDestroy(): void {
    this.timer.unsubscribe();
  }
  /** Call this when the page starts to load its parts. */
  startLoading(): void {
    this.timer.unsubscribe();
    this.isTimeUp.set(false);
    this.timer = whenOverdue(PART_TIMEOUT).subscribe(() => this.isTimeUp.set(true));
  }

  /** Call this when the user enters the page: parts that have loaded since the last visit appear. */
  startVisit(): void {
    this.visit.update(visit => visit + 1);
    for (const part of this.parts()) part.startVisit();
  }
  /** Call this after a refresh, or when the user has completed a task: empty parts may appear even if they move others. */
  allowNewParts(): void {
    this.startLoading();
    for (const part of this.parts()) part.allowNewContent();
  }

  add(part: InTurnDirective): void {
    this.parts.update(parts => [...parts, part]);
  }
  remove(part: InTurnDirective): void {
    this.parts.update(parts => parts.filter(other => other !== part));
  }
  /** Whether all parts above this one have their final height, or the waiting time is over. */
  hasTurn(part: InTurnDirective): boolean {
    const parts = this.parts();
    return this.isTimeUp() || parts.slice(0, parts.indexOf(part)).every(other => other.isSettled);
  }
  /** Whether the part can appear without moving anything visible, because the next one below it is outside the screen. */
  canAppearWithoutShift(part: InTurnDirective): boolean {
    const parts = this.parts();
    // Parts that are about to appear aren't rendered yet, so they have no position.
    const next = parts.slice(parts.indexOf(part) + 1).find(({ isShown, element }) => isShown() && element.getClientRects().length);
    return !next || next.element.getBoundingClientRect().top >= innerHeight;
  }
  /** Whether any part still holds up those below it. */
  get isWaiting(): boolean {
    return !this.isTimeUp() && !this.parts().every(part => part.isSettled);
  }
}

/**
 * Shows a part of a page only once all parts above it have their final height, so that nothing moves under the user's
 * finger:
 *
 *   <app-idn-list #notes [appInTurn]="notes.hasContent" />            undefined until it is known whether there is anything to show
 *   <app-home-money [appInTurn]="money.isReady" hasReservedSpace />   shows its own skeleton meanwhile
 *
 * If a part had nothing to show, content that arrives later appears only at the next visit. So does a part that loaded
 * too late and would move something visible.
 */
@Directive({ selector: '[appInTurn]', host: { '[class.later]': '!isShown()' } })
export class InTurnDirective implements OnInit, OnDestroy {
  readonly appInTurn = input.required<boolean | undefined>();
  /** Reserves its space at once, so it is always shown. */
  readonly hasReservedSpace = input(false, { transform: booleanAttribute });

  readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly pageParts = inject(PageParts);
  /** Whether the part is shown during this visit, once that is decided. */
  private readonly decision = signal<boolean | undefined>(undefined);
  /** The decision, or what it would be now. Undefined while the content is loading. */
  private readonly willShow = computed(() => {
    if (this.hasReservedSpace()) return this.decision() || this.appInTurn() || undefined;
    const hasContent = this.appInTurn();
    const decision = this.decision();
    if (decision !== undefined) return decision;
    if (!hasContent || this.canMoveOthers) return hasContent;
    return untracked(() => this.pageParts.canAppearWithoutShift(this));
  });
  private canMoveOthers = false;
  /** The parts above were ready, or took too long. This stays true, even if one of them changes later. */
  private readonly hadTurn = signal(false);
  readonly isShown = computed(() => this.hadTurn() && (this.hasReservedSpace() || !!this.willShow()));

  constructor() {
    // The first decision holds for the whole visit.
    effect(() => {
      if (this.decision() === undefined) this.decision.set(this.willShow());
    });
    effect(() => {
      if (this.pageParts.hasTurn(this)) this.hadTurn.set(true);
    });
  }
  ngOnInit(): void {
    this.pageParts.add(this);
  }
  ngOnDestroy(): void {
    this.pageParts.remove(this);
  }

  get isSettled(): boolean {
    return this.willShow() !== undefined;
  }
  startVisit(): void {
    this.canMoveOthers = false;
    if (!this.hasReservedSpace() && this.isSettled) this.decision.set(!!this.appInTurn());
  }
  allowNewContent(): void {
    this.canMoveOthers = true;
    if (!this.hasReservedSpace() && !this.appInTurn()) this.decision.set(undefined);
  }
}
