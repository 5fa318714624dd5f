import type { Guide } from '@app/records/hosted';

/** The steps after an application for credit, and the contact data for questions. */
export interface AfterApplication extends Guide {
  phone_no?: string;
  mail?: string;
  /** Further email addresses, separated by commas. */
  cc_recipients?: string;
}

export const ccRecipients = ({ cc_recipients }: AfterApplication): string => (cc_recipients ?? '').replaceAll(',', ', ');
