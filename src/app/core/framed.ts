import type { Query } from './address';
import { storage } from './storage';

/** What a module in a frame and the app tell each other. The first member that is there decides what is to be done. */
export interface FrameBridgeMessage {
  close?: unknown;
  /** Beside `close`: a form was sent, or the app's own page to go on to. */
  isSubmit?: unknown;
  render_URL?: string;
  loanClose?: unknown;
  loanOrderClose?: unknown;
  /** The address of a file to save. */
  uploadedDocDownload?: { res?: string };
  /** The address of the page that follows a shipment. */
  isShipmentTrackLive?: string;
  /** The file itself. */
  res?: unknown;
  fileBlob?: unknown;
}

/** Who is signed in, and for which business, as the modules know it. What is unknown is left out. */
export function frameUser() {
  const organization = storage.record('organization');
  const user = storage.record('user_cred');
  return {
    organizationId: organization?._id,
    profileId: storage.record('sn-org-profile')?._id,
    systemUserId: user?.registry_user_id,
    organizationName: organization?.organization_name,
    organizationPortalName: organization?.organization_portal_name,
    realm_identifier: organization?.realm_identifier,
    triggerName: user?.first_name?.[0]?.description,
    email: user?.user_email?.email,
  };
}

/** With another number in its address, a module isn't taken from what the browser has kept. */
export const freshNumber = (): number => Date.now() + Math.floor(Math.random() * 1_000_000);

/** What a module that reads the session from its address finds there besides its own parameters. */
export const frameSession = (): Query => ({ accessToken: storage.text('accessToken'), parentUrl: location.origin });
