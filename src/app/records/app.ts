// Settings, files, notifications, consents.

/** A response that holds its content under `data`. */
export interface Data<T> {
  data: T;
}

/** The request that starts a run of the workflow engine. */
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

/** A display configuration with a single value holds it at `[0].fieldValue[0]`. */
export type FieldValues<T> = { fieldValue: T[] }[];

/** Which features are offered, by key. Some services misspell the flag as `vibilityStatus`. */
export type FeaturePermission = Partial<Record<string, { visibilityStatus?: boolean; vibilityStatus?: boolean }>>;

export interface AppVersion {
  available_version_no: string;
  is_mandatory: boolean;
  update_location: string;
}

/** An uploaded file, as the file service returns it. */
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
  /** A URL outside the app, or a path in the app. */
  notification_url?: string;
  navigation_available: boolean;
  is_read: boolean;
}

/** Something that the business has to do next. It disappears once it is done. */
export interface TaskRecord {
  title: string;
  description: string;
  notification_url: string;
  /** "now": a trade is blocked until it is done; "open": another business is waiting for it; "later": not urgent yet. */
  urgency: 'now' | 'open' | 'later';
}

export interface NotificationPage {
  data: NotificationRecord[];
  total: number;
  unread_count: number;
  /** The most urgent first. */
  turns?: TaskRecord[];
}

export interface InvitedUser {
  _id: string;
  name: string;
  email: string;
  created_at: string;
  /** The invited user's account, once they have joined. */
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

/** The version of the current terms, and whether the user has agreed to it. */
export interface ConsentStatus {
  isApproved: boolean;
  current_available_version?: string;
}

export interface Consent {
  id: string;
  consent_text: string;
}

/** The text that a buyer agrees to when a lender pays for the order. */
export interface ConsentDocument {
  docname: string;
  doctype: string;
  docversion: string;
  docscript: string;
}
