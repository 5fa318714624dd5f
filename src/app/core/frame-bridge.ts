import type { Query } from './address';
import { storage } from './storage';

/** A message from an embedded module to the app. */
export interface FrameBridgeMessage {
  close?: unknown;
  /** Comes with `close`: the user has submitted the module's form or given the consent. */
  isSubmit?: unknown;
  /** Comes with `close`: the path of the app's page to open next. */
  render_URL?: string;
  /** The user goes on to their loans. */
  loanClose?: unknown;
  /** The user is done with an order that a loan pays, and goes home. */
  loanOrderClose?: unknown;
  /** The URL of a file to save. */
  uploadedDocDownload?: { res?: string };
  /** The URL of a shipment's tracking page. */
  isShipmentTrackLive?: string;
  /** A file to save, as a `Blob`. Modules use either name. */
  res?: unknown;
  fileBlob?: unknown;
}

/** The signed-in user and their business, in the form that the modules expect. Unknown values are left out. */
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

/** A number for a module's URL, so that the browser doesn't load the module from its cache. */
export const cacheBuster = (): number => Date.now() + Math.floor(Math.random() * 1_000_000);

/** The query parameters for modules that read the session from their URL. */
export const frameSession = (): Query => ({ accessToken: storage.text('accessToken'), parentUrl: location.origin });
