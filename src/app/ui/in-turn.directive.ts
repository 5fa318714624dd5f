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
import { silent } from '@app/core/pace.interceptor';

/** How long the others wait for a part that is silent, in milliseconds. */
const PATIENCE = 3500;

/** The parts of a page that load by themselves, from top to bottom. For the `providers` of the page. */
@Injectable()
export class Turns implements OnDestroy {
  private readonly parts = signal<readonly InTurnDirective[]>([]);
  private waiting = Subscription.EMPTY;
  /** Nobody waits any more for what is still silent. */
  readonly isLate = signal(false);
  /** How often the user has come. */
  readonly visit = signal(0);

  ngOnDestroy(): void {
    this.waiting.unsubscribe();
  }
  /** The page asks for its parts. */
  wait(): void {
    this.waiting.unsubscribe();
    this.isLate.set(false);
    this.waiting = silent(PATIENCE).subscribe(() => this.isLate.set(true));
  }

  /** The user has come to the page: what has come since they left takes its place. */
  begin(): void {
    this.visit.update(visit => visit + 1);
    for (const part of this.parts()) part.settle();
  }
  /** The user has asked for what is new, or dealt with something: places may be given anew. */
  renew(): void {
    this.wait();
    for (const part of this.parts()) part.open();
  }

  add(part: InTurnDirective): void {
    this.parts.update(parts => [...parts, part]);
  }
  remove(part: InTurnDirective): void {
    this.parts.update(parts => parts.filter(other => other !== part));
  }
  /** Nothing above it can still grow. */
  isNext(part: InTurnDirective): boolean {
    const parts = this.parts();
    return this.isLate() || parts.slice(0, parts.indexOf(part)).every(other => other.isSettled);
  }
  /** What shows below it lies out of sight. */
  isFree(part: InTurnDirective): boolean {
    const parts = this.parts();
    // One that is about to show isn't drawn yet.
    const next = parts.slice(parts.indexOf(part) + 1).find(({ isShown, element }) => isShown() && element.getClientRects().length);
    return !next || next.element.getBoundingClientRect().top >= innerHeight;
  }
  /** Something still holds up what stands below it. */
  get isWaiting(): boolean {
    return !this.isLate() && !this.parts().every(part => part.isSettled);
  }
}

/**
 * A part of a page that shows only once all parts above it have their final height, so that nothing moves under a finger:
 *
 *   <app-debit-notes [appInTurn]="hasAny" />        undefined until it is known whether there is anything to show
 *   <app-money [appInTurn]="isKnown" isRoomy />     shows its own skeleton meanwhile
 *
 * Where nothing was to show, what comes later waits for the next visit; so does what was silent for long and would move something
 * in sight.
 */
@Directive({ selector: '[appInTurn]', host: { '[class.later]': '!isShown()' } })
export class InTurnDirective implements OnInit, OnDestroy {
  readonly appInTurn = input.required<boolean | undefined>();
  /** Takes its room at once, so it always comes. */
  readonly isRoomy = input(false, { transform: booleanAttribute });

  readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly turns = inject(Turns);
  /** Whether it has a place in this visit. */
  private readonly settled = signal<boolean | undefined>(undefined);
  private readonly place = computed(() => {
    if (this.isRoomy()) return this.settled() || this.appInTurn() || undefined;
    const isThere = this.appInTurn();
    return this.settled() ?? (isThere && !this.mayMove ? untracked(() => this.turns.isFree(this)) : isThere);
  });
  private mayMove = false;
  private readonly hadTurn = signal(false);
  readonly isShown = computed(() => this.hadTurn() && (this.isRoomy() || !!this.place()));

  constructor() {
    // What was decided once stays.
    effect(() => this.settled() ?? this.settled.set(this.place()));
    effect(() => this.turns.isNext(this) && this.hadTurn.set(true));
  }
  ngOnInit(): void {
    this.turns.add(this);
  }
  ngOnDestroy(): void {
    this.turns.remove(this);
  }

  get isSettled(): boolean {
    return this.place() !== undefined;
  }
  settle(): void {
    this.mayMove = false;
    if (!this.isRoomy() && this.isSettled) this.settled.set(!!this.appInTurn());
  }
  open(): void {
    this.mayMove = true;
    if (!this.isRoomy() && !this.appInTurn()) this.settled.set(undefined);
  }
}
