import { storage } from './storage';

/** The number of unfinished forms that are kept. The oldest are deleted first. */
const MAX_DRAFTS = 12;

/**
 * The unsent input of a form. It survives leaving the page, closing the app and a reload, until the form removes it or the user
 * logs out. Each business has its own drafts; a guest keeps theirs when they sign in. Never store proofs of identity here.
 *
 *   private readonly draft = new Draft<Typed>('RequirementsCreatePage');
 *   const typed = this.draft.read();   this.draft.save({ … });   this.draft.remove();
 */
export class Draft<T> {
  private readonly user = storage.text('systemUserId');
  private readonly organization = storage.record('organization')?._id ?? '';

  /** `about`: what the form is for, such as a record's id, if the same form is used for several things. */
  constructor(
    private readonly form: string,
    public about = '',
  ) {}

  read(): T | undefined {
    return (this.forms[this.key] ?? this.forms[this.guestKey]) as T | undefined;
  }
  save(typed: T): void {
    // The page may still be open after its session has ended.
    if (!this.isOwn) return;
    const all: [string, unknown][] = [...Object.entries(this.others), [this.key, typed]];
    const forms = Object.fromEntries(all.slice(-MAX_DRAFTS));
    storage.setRecord('drafts', { user: this.user, forms });
  }
  remove(): void {
    if (this.isOwn && this.read() !== undefined) storage.setRecord('drafts', { user: this.user, forms: this.others });
  }

  private get key(): string {
    return [this.organization, this.form, this.about].join('/');
  }
  private get guestKey(): string {
    return ['', this.form, this.about].join('/');
  }
  private get isOwn(): boolean {
    const hasSession = storage.has('accessToken') || storage.text('userMode') === 'Guest';
    return hasSession && storage.text('systemUserId') === this.user;
  }
  private get forms(): Record<string, unknown> {
    const drafts = storage.record('drafts');
    return drafts && [this.user, ''].includes(drafts.user) ? drafts.forms : {};
  }
  private get others(): Record<string, unknown> {
    return Object.fromEntries(Object.entries(this.forms).filter(([key]) => key !== this.key && key !== this.guestKey));
  }
}

/** How much of a debt the user wants to pay. It no longer counts once the debt has changed. */
export class AmountDraft extends Draft<{ amount: number | null; due?: number }> {
  amountOf(due?: number): number | null | undefined {
    const typed = this.read();
    return typed?.due === due ? typed?.amount : undefined;
  }
}
