import { Directive, type DoCheck, inject, Injectable, Input, type OnDestroy, type OnInit } from '@angular/core';

/** How long what may or may not come holds up what stands below it, in milliseconds. */
const PATIENCE = 2500;

/** The parts of a page that load by themselves, from top to bottom. For the `providers` of the page. */
@Injectable()
export class Turns implements OnDestroy {
  private readonly parts: InTurnDirective[] = [];
  private timer?: ReturnType<typeof setTimeout>;
  isLate = false;

  ngOnDestroy(): void {
    clearTimeout(this.timer);
  }
  /** The user has come to the page: what has come since they left takes its place. */
  begin(): void {
    for (const part of this.parts) part.settle();
    this.timer ??= setTimeout(() => (this.isLate = true), PATIENCE);
  }
  /** The user has asked for what is new, or dealt with something: places may be given anew. */
  renew(): void {
    for (const part of this.parts) part.open();
  }

  add(part: InTurnDirective): void {
    this.parts.push(part);
  }
  remove(part: InTurnDirective): void {
    this.parts.splice(this.parts.indexOf(part), 1);
  }
  /** Nothing above it can still grow. */
  isNext(part: InTurnDirective): boolean {
    return this.parts.slice(0, this.parts.indexOf(part)).every(other => other.isSettled);
  }
  /** Something still holds up what stands below it. */
  get isWaiting(): boolean {
    return !this.parts.every(part => part.isSettled);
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
@Directive({ selector: '[appInTurn]', host: { '[class.later]': '!isShown' } })
export class InTurnDirective implements OnInit, DoCheck, OnDestroy {
  @Input({ required: true }) appInTurn: boolean | undefined;
  /** Takes its room at once, so it always comes. */
  @Input() isRoomy: boolean | '' = false;
  /** Far down, where nobody waits for what stands below it: it comes however long it takes. */
  @Input() isPatient: boolean | '' = false;

  private readonly turns = inject(Turns);
  private place?: boolean;
  private hadTurn = false;

  ngOnInit(): void {
    this.turns.add(this);
  }
  ngOnDestroy(): void {
    this.turns.remove(this);
  }

  ngDoCheck(): void {
    if (this.isRoomy !== false) this.place ||= this.appInTurn || undefined;
    else this.place ??= this.appInTurn ?? (this.turns.isLate && this.isPatient === false ? false : undefined);
  }
  get isSettled(): boolean {
    return this.place !== undefined;
  }
  get isShown(): boolean {
    this.hadTurn ||= this.turns.isNext(this);
    return this.hadTurn && (this.isRoomy !== false || !!this.place);
  }

  settle(): void {
    if (this.isRoomy === false && this.place !== undefined) this.place = !!this.appInTurn;
  }
  open(): void {
    if (this.isRoomy === false && !this.appInTurn) this.place = undefined;
  }
}
