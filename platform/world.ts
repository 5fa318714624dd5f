import { keptDay } from '@app/core/days';
import type refusals from '../src/words/server';
import type refusalsOfMoney from '../src/words/server-money';
import type start from '../src/words/start';

/**
 * One seeded world in memory, the only one of its process. Every table fills itself when it is first looked at, so seeds may refer
 * to each other in any order and nobody keeps a list of them.
 */
export interface Row {
  _id: string;
}
/** Seeded rows without an id are numbered from 1. */
type Seed<T extends Row> = () => (Omit<T, '_id'> & { _id?: string })[];

export class Table<T extends Row> {
  private rows?: Map<string, T>;

  constructor(
    private readonly kind: string,
    private first: Seed<T>,
  ) {}

  /** Says what the world begins with. */
  seed(first: Seed<T>): void {
    this.first = first;
  }
  /** All records by their id, after the seed's. */
  private filled(): Map<string, T> {
    if (!this.rows) {
      this.rows = new Map();
      world.seeding++;
      this.first().forEach((row, i) => this.add({ ...row, _id: row._id ?? idOf(this.kind, i + 1) }));
      world.seeding--;
    }
    return this.rows;
  }
  /** The next look begins with the seed's again. */
  clear(): void {
    this.rows = undefined;
  }

  get(id: unknown): T | undefined {
    return this.filled().get(String(id));
  }
  /** The record of that id, or the refusal that an unknown id gets. */
  need(id: unknown): T {
    return this.get(id) ?? notFound('This record does not exist');
  }
  all(): T[] {
    return [...this.filled().values()];
  }
  /** The seeded record of that name, for seeds that refer to each other. A wrong name is a fault of the seed. */
  named<K extends keyof T>(field: K, name: T[K]): T {
    const row = this.find(r => r[field] === name);
    if (!row) throw new Error(`No ${this.kind} ${String(name)}`);
    return row;
  }
  find(test: (row: T) => boolean): T | undefined {
    return this.all().find(test);
  }
  filter(test: (row: T) => boolean): T[] {
    return this.all().filter(test);
  }
  /** Stores a record; without an id it gets the next one of its kind. */
  add(row: Omit<T, '_id'> & { _id?: string }): T {
    world.fill();
    const stored = { ...row, _id: row._id ?? world.nextId(this.kind) } as T;
    this.filled().set(stored._id, stored);
    return stored;
  }
  remove(id: unknown): boolean {
    return this.filled().delete(String(id));
  }
}

/**
 * Two digits for each kind of record with a network id, so that a test can write down the id it expects. Each kind names
 * its own where it is declared; the start fails when two take the same. To stay apart:
 *
 * | digits  | kinds                                                                                           |
 * | ------- | ----------------------------------------------------------------------------------------------- |
 * | 01 – 29 | people and businesses: users, organisations, profiles, connections, notices, views, invitations |
 * | 30 – 49 | lists that forms choose from, files                                                             |
 * | 50 – 59 | requirements, answers, items, collections, seller prices                                        |
 * | 60 – 69 | posts, reactions, comments, reviews, reports, chat rooms, messages                              |
 * | 70 – 79 | verification: documents, requests, statements, tasks                                            |
 * | 80 – 89 | trade services, vendors, coupons, customers                                                     |
 * | 90 – 99 | orders and money, where a record has a network id at all                                        |
 */
const KINDS: Record<string, number> = {};
export function kind(name: string, digits: number): void {
  const taken = Object.keys(KINDS).find(k => k !== name && KINDS[k] === digits);
  if (taken) throw new Error(`Kind ${digits} is taken by ${taken}`);
  KINDS[name] = digits;
}

/** The id of the nth record of a kind: "5eed", the kind, the number. */
export function idOf(name: string, n: number): string {
  if (!(name in KINDS)) throw new Error(`No digits for the kind ${name}`);
  return '5eed' + String(KINDS[name]).padStart(2, '0') + String(n).padStart(18, '0');
}

const UNITS = { s: 1e3, m: 6e4, h: 36e5, d: 864e5 };

class World {
  private readonly numbers = new Map<string, number>();
  /** The language in which the app of each business last spoke, for partners' pages that aren't told. */
  readonly languages = new Map<string, string>();
  /** What was answered to requests that carry an id of their own, by that id. */
  readonly answered = new Map<string, Promise<unknown>>();
  /** The chats with account managers and lenders that were opened, by their rooms. */
  readonly openedTalks = new Set<string>();
  private offset = 0;
  private waiting: { at: number; run: () => void }[] = [];
  start = Date.now();

  /** Starts anew, now or at another moment: nothing is left of what has happened. */
  begin(now = Date.now()): void {
    for (const one of [...TABLES.values(), this.numbers, this.languages, this.answered, this.openedTalks]) one.clear();
    this.waiting = [];
    this.offset = now - Date.now();
    this.start = now;
    this.isStill = this.isFull = false;
    this.seeding = 0;
    this.movedTo = 0;
  }

  now(): number {
    return Date.now() + this.offset;
  }
  /** The present moment, as records keep it. */
  isoNow(): string {
    return new Date(this.now()).toISOString();
  }
  /** A moment counted from the start of this world: at(-3, 'd') is three days before. */
  at(n: number, unit: keyof typeof UNITS): string {
    return new Date(this.start + n * UNITS[unit]).toISOString();
  }
  /** A day counted from that start, as somebody would choose it in a calendar. */
  day(n: number): string {
    return keptDay(this.at(n, 'd').slice(0, 10));
  }
  /** For tests: `later` then waits for `moveClock` alone, however slow the machine is. */
  isStill = false;
  private movedTo = 0;
  /** Runs once the world's clock has gone that far: by waiting, or by moving the clock. */
  later(seconds: number, run: () => void): void {
    this.waiting.push({ at: this.now() + seconds * 1000, run });
  }
  moveClock(to: number): void {
    this.offset += to - this.now();
    this.movedTo = this.now();
    this.tick();
  }
  /** Called before every answer. */
  tick(): void {
    const now = this.isStill ? this.movedTo : this.now();
    const due = this.waiting.filter(w => w.at <= now).sort((a, b) => a.at - b.at);
    this.waiting = this.waiting.filter(w => !due.includes(w));
    // One that fails doesn't stop the others.
    const failures = [...due.map(w => w.run), ...WATCHES].flatMap(run => {
      try {
        run();
        return [];
      } catch (failure) {
        return [failure];
      }
    });
    if (failures.length) throw failures[0];
  }

  nextNumber(name: string, first = 1): number {
    const n = this.numbers.get(name) ?? first;
    this.numbers.set(name, n + 1);
    return n;
  }
  /** New records count from 500000, so they never meet a seeded id. */
  nextId(name: string): string {
    return idOf(name, this.nextNumber(name, 500000));
  }

  /** How many tables are filling themselves. */
  seeding = 0;
  private isFull = false;
  /**
   * Fills all tables before the first new record is added. Else a table that fills itself later would treat that record like a
   * seeded one, and make up messages for a conversation that has just begun.
   */
  fill(): void {
    if (this.seeding || this.isFull) return;
    this.isFull = true;
    for (const rows of TABLES.values()) rows.all();
  }
}

const WATCHES: (() => void)[] = [];
/** Registers what is looked after before every answer, such as guarantees whose day is over. */
export const watch = (look: () => void): void => void WATCHES.push(look);

/** All tables, by the kind of their records. */
export const TABLES = new Map<string, Table<Row>>();
/**
 * Declares a kind of record: `export const orders = table<OrderRow>('order', 93)`, then `orders.get(id)`. What the world begins with
 * stands beside it: `orders.seed(() => […])` in `orders.seed.ts`. A list that never changes carries its rows along.
 */
export function table<T extends Row>(name: string, digits: number, first: Seed<T> = () => []): Table<T> {
  kind(name, digits);
  const rows = new Table<T>(name, first);
  TABLES.set(name, rows as unknown as Table<Row>);
  return rows;
}
/** The records of a kind that is known by its name only. */
export function rowsOf(name: string): Table<Row> {
  const rows = TABLES.get(name);
  if (!rows) throw new Error(`No kind "${name}". There are: ${[...TABLES.keys()].sort().join(', ')}`);
  return rows;
}

export const world = new World();

/** For `sort`: what was made last comes first. */
export const newestFirst = (a: { created_at: string }, b: { created_at: string }): number => b.created_at.localeCompare(a.created_at);

/** Anything a service refuses. The text stands in every member that some caller reads. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    message: string,
    readonly more: Record<string, unknown> = {},
  ) {
    super(message);
  }
  body(): Record<string, unknown> {
    const m = this.message;
    return { message: m, errorMessage: m, error: m, data: { message: m, errorMessage: m }, ...this.more };
  }
}
/** Each has its words in every language of the app. */
export type Reason = keyof typeof refusals | keyof typeof refusalsOfMoney | keyof typeof start;

export function refuse(message: Reason): never {
  throw new Refusal(400, message);
}
/** For what isn't there, or isn't for the caller to see. Pages have their own words for "Not Found". */
export function notFound(message: Reason | 'Not Found'): never {
  throw new Refusal(404, message);
}
