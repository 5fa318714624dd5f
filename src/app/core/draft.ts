import { storage } from './storage';

/** Older ones go when so many forms lie unfinished. */
const MOST = 12;

/**
 * What somebody has typed into a form and not sent. It survives leaving, closing the app and a reload; it goes when it
 * was sent, and when its user signs out. Each business has its own; a guest takes theirs along when they sign in. Nothing that
 * proves an identity belongs here.
 *
 *   private readonly draft = new Draft<Typed>('RequirementsCreatePage');
 *   const typed = this.draft.read();   this.draft.keep({ … });   this.draft.drop();
 */
export class Draft<T> {
  private readonly user = storage.text('systemUserId');
  private readonly organization = storage.record('organization')?._id ?? '';

  /** `about`: what the form is for, where the same one is filled for several things. */
  constructor(
    private readonly form: string,
    public about = '',
  ) {}

  read(): T | undefined {
    return (this.forms[this.key] ?? this.forms[this.guestKey]) as T | undefined;
  }
  keep(typed: T): void {
    // The page may outlive its session.
    if (!this.isOwn) return;
    const all: [string, unknown][] = [...Object.entries(this.others), [this.key, typed]];
    const forms = Object.fromEntries(all.slice(-MOST));
    storage.setRecord('drafts', { user: this.user, forms });
  }
  drop(): void {
    if (this.isOwn && this.read() !== undefined) storage.setRecord('drafts', { user: this.user, forms: this.others });
  }

  private get key(): string {
    return [this.organization, this.form, this.about].join('/');
  }
  private get guestKey(): string {
    return ['', this.form, this.about].join('/');
  }
  private get isOwn(): boolean {
    const isSomebody = storage.has('accessToken') || storage.text('userMode') === 'Guest';
    return isSomebody && storage.text('systemUserId') === this.user;
  }
  private get forms(): Record<string, unknown> {
    const drafts = storage.record('drafts');
    return drafts && [this.user, ''].includes(drafts.user) ? drafts.forms : {};
  }
  private get others(): Record<string, unknown> {
    return Object.fromEntries(Object.entries(this.forms).filter(([key]) => key !== this.key && key !== this.guestKey));
  }
}
