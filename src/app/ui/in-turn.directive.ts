import {
  booleanAttribute,
  computed,
  Directive,
  effect,
  inject,
  Injectable,
  input,
  type OnDestroy,
  type OnInit,
  signal,
} from '@angular/core';

/** The parts of a page that load by themselves, from top to bottom. For the `providers` of the page. */
@Injectable()
export class Turns {
  private readonly parts = signal<readonly InTurnDirective[]>([]);

  /** The user has come to the page: what has come since they left takes its place. */
  begin(): void {
    for (const part of this.parts()) part.settle();
  }
  /** The user has asked for what is new, or dealt with something: places may be given anew. */
  renew(): void {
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
    return parts.slice(0, parts.indexOf(part)).every(other => other.isSettled);
  }
  /** Something still holds up what stands below it. */
  get isWaiting(): boolean {
    return !this.parts().every(part => part.isSettled);
  }
}

/**
 * A part of a page that shows only once all parts above it have their final height, so that nothing moves under a finger:
 *
 *   <app-debit-notes [appInTurn]="hasAny" />        undefined until it is known whether there is anything to show
 *   <app-money [appInTurn]="isKnown" isRoomy />     shows its own skeleton meanwhile
 *
 * Where nothing was to show, what comes later waits for the next visit.
 */
@Directive({ selector: '[appInTurn]', host: { '[class.later]': '!isShown()' } })
export class InTurnDirective implements OnInit, OnDestroy {
  readonly appInTurn = input.required<boolean | undefined>();
  /** Takes its room at once, so it always comes. */
  readonly isRoomy = input(false, { transform: booleanAttribute });

  private readonly turns = inject(Turns);
  /** Whether it has a place in this visit. */
  private readonly settled = signal<boolean | undefined>(undefined);
  private readonly place = computed(() => {
    if (this.isRoomy()) return this.settled() || this.appInTurn() || undefined;
    return this.settled() ?? this.appInTurn();
  });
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
    if (!this.isRoomy() && this.isSettled) this.settled.set(!!this.appInTurn());
  }
  open(): void {
    if (!this.isRoomy() && !this.appInTurn()) this.settled.set(undefined);
  }
}
