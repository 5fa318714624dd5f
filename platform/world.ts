import { toStoredDay } from '@app/core/days';
import type refusals from '../src/words/server';
import type refusalsOfMoney from '../src/words/server-money';
import type start from '../src/words/start';

export interface Row {
  _id: string;
}
/** Seeded rows without an id are numbered from 1. */
type Seed<T extends Row> = () => (Omit<T, '_id'> & { _id?: string })[];

class Table<T extends Row> {
  private rows?: Map<string, T>;

  constructor(
    private readonly kind: string,
    private initialRows: Seed<T>,
  ) {}

  /** Sets the records with which the table begins. */
  seed(initialRows: Seed<T>): void {
    this.initialRows = initialRows;
  }
  /** All records by id; seeds the table first if needed. */
  private filled(): Map<string, T> {
    if (!this.rows) {
      this.rows = new Map();
      world.seeding++;
      this.initialRows().forEach((row, i) => this.add({ ...row, _id: row._id ?? idOf(this.kind, i + 1) }));
      world.seeding--;
    }
    return this.rows;
  }
  /** Drops all records. The next read seeds the table again. */
  clear(): void {
    this.rows = undefined;
  }

  get(id: unknown): T | undefined {
    return this.filled().get(String(id));
  }
  /** The record with that id; refuses an unknown one. */
  need(id: unknown): T {
    return this.get(id) ?? notFound('This record does not exist');
  }
  all(): T[] {
    return [...this.filled().values()];
  }
  /** The record with this value in a field. A value that no record has is a mistake in the code and throws. */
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
 * The two digits that the ids of each kind of record contain, so that a test can write down the id it expects. Each kind names
 * its own where it is declared; the start fails when two use the same. The ranges:
 *
 * | digits  | kinds                                                                                           |
 * | ------- | ----------------------------------------------------------------------------------------------- |
 * | 01 – 29 | people and businesses: users, organisations, profiles, connections, notices, views, invitations |
 * | 30 – 49 | lists that forms choose from, files, agreements, pinned currencies, suggestions for the app     |
 * | 50 – 59 | requirements, answers, items, collections, seller prices                                        |
 * | 60 – 69 | posts, reactions, comments, reviews, reports, chat rooms, messages                              |
 * | 70 – 79 | verification, applications for a tier, documents for lenders, trade loans                       |
 * | 80 – 89 | trade services, vendors, coupons, customers                                                     |
 * | 90 – 99 | orders and money, whose ids are mostly short numbers                                            |
 */
const KINDS: Record<string, number> = {};
export function registerKind(name: string, digits: number): void {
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

/**
 * One seeded world in memory per process. Each table is seeded when it is first read, so seeds may refer to each other in any
 * order.
 */
class World {
  private readonly numbers = new Map<string, number>();
  /** The language that each business's app used last, for partner pages that are opened without one. */
  readonly languages = new Map<string, string>();
  /** The responses to requests with an idempotency key, by that key. */
  readonly responsesByKey = new Map<string, Promise<unknown>>();
  /** The rooms of the chats with account managers and lenders that were opened. */
  readonly openedRooms = new Set<string>();
  private offset = 0;
  private scheduled: { at: number; run: () => void }[] = [];
  start = Date.now();

  /** Resets everything to the start of the world, now or at another time. */
  begin(now = Date.now()): void {
    for (const one of [...TABLES.values(), this.numbers, this.languages, this.responsesByKey, this.openedRooms]) one.clear();
    this.scheduled = [];
    this.offset = now - Date.now();
    this.start = now;
    this.isClockManual = this.isFull = false;
    this.seeding = 0;
    this.movedTo = 0;
  }

  now(): number {
    return Date.now() + this.offset;
  }
  /** The current time in the format of stored records. */
  isoNow(): string {
    return new Date(this.now()).toISOString();
  }
  /** A time relative to the start of this world: at(-3, 'd') is three days before. */
  at(n: number, unit: keyof typeof UNITS): string {
    return new Date(this.start + n * UNITS[unit]).toISOString();
  }
  /** A day relative to that start, in the format of a date chosen in a calendar. */
  day(n: number): string {
    return toStoredDay(this.at(n, 'd').slice(0, 10));
  }
  /** For tests: callbacks of `later` then run only through `moveClock`, however slow the machine is. */
  isClockManual = false;
  /** The time to which `moveClock` last moved the clock. With a manual clock, only what was due by then runs. */
  private movedTo = 0;
  /** Runs a callback once the world's clock has advanced that far, by waiting or through `moveClock`. */
  later(seconds: number, run: () => void): void {
    this.scheduled.push({ at: this.now() + seconds * 1000, run });
  }
  moveClock(to: number): void {
    this.offset += to - this.now();
    this.movedTo = this.now();
    this.tick();
  }
  /** Runs everything that is due. Called before each request is handled. */
  tick(): void {
    const now = this.isClockManual ? this.movedTo : this.now();
    const due = this.scheduled.filter(w => w.at <= now).sort((a, b) => a.at - b.at);
    this.scheduled = this.scheduled.filter(w => !due.includes(w));
    // A callback that fails doesn't stop the others.
    const failures = [...due.map(w => w.run), ...REQUEST_HOOKS].flatMap(run => {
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
  /** New records count from 500000, so their ids never collide with seeded ones. */
  nextId(name: string): string {
    return idOf(name, this.nextNumber(name, 500000));
  }

  /** The number of tables that are being seeded right now. */
  seeding = 0;
  private isFull = false;
  /**
   * Seeds all tables before the first new record is added. A table that was seeded later would treat that record like a seeded one, and
   * invent messages for a conversation that has just begun.
   */
  fill(): void {
    if (this.seeding || this.isFull) return;
    this.isFull = true;
    for (const rows of TABLES.values()) rows.all();
  }
}

const REQUEST_HOOKS: (() => void)[] = [];
/** Registers a check that runs before each request, such as for expired guarantees. */
export const beforeEachRequest = (check: () => void): void => void REQUEST_HOOKS.push(check);

/** All tables by the kind of their records. */
export const TABLES = new Map<string, Table<Row>>();
/**
 * Declares a kind of record, with the two digits that its ids contain: `export const orders = table<OrderRow>('order', 93)`, then `orders.get(id)`. Its seed is in the file beside
 * it: `orders.seed(() => […])` in `orders.seed.ts`. A list that never changes passes its records as `initialRows`.
 */
export function table<T extends Row>(name: string, digits: number, initialRows: Seed<T> = () => []): Table<T> {
  registerKind(name, digits);
  const rows = new Table<T>(name, initialRows);
  TABLES.set(name, rows as unknown as Table<Row>);
  return rows;
}
/** The table of a kind that is only known by its name. */
export function rowsOf(name: string): Table<Row> {
  const rows = TABLES.get(name);
  if (!rows) throw new Error(`No kind "${name}". There are: ${[...TABLES.keys()].sort().join(', ')}`);
  return rows;
}

export const world = new World();

export const newestFirst = (a: { created_at: string }, b: { created_at: string }): number => b.created_at.localeCompare(a.created_at);

/** An error response of any service. The message is repeated in every field that some caller reads. */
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
/** The messages of refusals. Each is translated into every language of the app. */
export type Reason = keyof typeof refusals | keyof typeof refusalsOfMoney | keyof typeof start;

export function refuse(message: Reason): never {
  throw new Refusal(400, message);
}
/** For records that don't exist or that the caller may not see. */
export function notFound(message: Reason | 'Not Found'): never {
  throw new Refusal(404, message);
}
