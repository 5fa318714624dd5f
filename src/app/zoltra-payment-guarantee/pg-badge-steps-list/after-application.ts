import type { Guide } from '@app/records/hosted';

/** What follows an application for credit, and whom to write to about it. */
export interface AfterApplication extends Guide {
  phone_no?: string;
  mail?: string;
  /** Further addresses, parted by commas. */
  cc_recipients?: string;
}

export const copiesOf = ({ cc_recipients }: AfterApplication): string => (cc_recipients ?? '').replaceAll(',', ', ');
