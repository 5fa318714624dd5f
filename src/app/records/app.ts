/** An answer whose content lies under `data`. */
export interface Data<T> {
  data: T;
}

/** What a run of the workflow engine is told. */
export interface WorkflowRunRequest<T = object> {
  input: T;
}

/** A value that the platform's operators can change without a new build. */
export interface SystemConfig<T> {
  value: T;
}

export interface DisplayConfig<T> {
  configValue: T;
}

/** Display configurations with a single value keep it at this place. */
export type FieldValues<T> = { fieldValue: T[] }[];

/** Whether a feature is offered, under its key. Some services spell the flag without its second "i". */
export type FeaturePermission = Partial<Record<string, { visibilityStatus?: boolean; vibilityStatus?: boolean }>>;

export interface AppVersion {
  available_version_no: string;
  is_mandatory: boolean;
  update_location: string;
}

/** An uploaded file as the file service answers it. */
export interface StoredFile {
  mediaId: string;
  mediaURL: string;
  localFileName?: string;
}

export interface NotificationRecord {
  notification_id: string;
  title: string;
  description: string;
  created_at: string;
  /** An address outside the app, or a path inside it. */
  notification_url?: string;
  navigation_available: boolean;
  is_read: boolean;
}

/** Something that is up to the business now; it goes once it is done. */
export interface TurnRecord {
  title: string;
  description: string;
  notification_url: string;
  /** "now": a trade stands still until it is done; "open": somebody has asked; "later": there is time. */
  urgency: 'now' | 'open' | 'later';
}

export interface NotificationPage {
  data: NotificationRecord[];
  total: number;
  unread_count: number;
  /** The most urgent first. */
  turns?: TurnRecord[];
}

export interface InvitedUser {
  _id: string;
  name: string;
  email: string;
  created_at: string;
  /** Their account, once they have joined. */
  toUser?: string;
}

/** The person at the platform who looks after a business. */
export interface AccountManager {
  roomId: string;
  systemUserId: string;
  kam?: {
    userId?: {
      first_name?: { description: string }[];
      last_name?: { description: string }[];
      user_media?: { media_id?: { location: string } }[];
      languages_spoken?: { order: number; language_name: string }[];
    };
  };
}

/** The terms that hold now, and whether the user has agreed to them. */
export interface ConsentStatus {
  isApproved: boolean;
  current_available_version?: string;
}

export interface Consent {
  id: string;
  consent_text: string;
}

/** The text that an order's buyer agrees to. */
export interface ConsentDocument {
  docname: string;
  doctype: string;
  docversion: string;
  docscript: string;
}
