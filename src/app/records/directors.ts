// The directors of a business. Each of them has to prove who they are.

import type { DirectorInvitation, User } from './people';

export interface PartnerListAnswer {
  /** For another business the server returns only the KYC states. */
  invitationDataList?: DirectorInvitation[];
  parentUserDetails?: User;
  /** The number of directors that the business has stated. */
  totalDirectorCount?: number;
}

export interface DirectorOwnerEntry {
  firstName: string;
  lastName: string;
  email: string;
  /** The two-letter code. */
  country: string;
  /** Without spaces and without the dialling code. */
  phone: string;
  ext: string;
  isPrimaryUser: boolean;
}

export interface DirectorInviteRequest {
  ownerData: DirectorOwnerEntry[];
  sendInvite: true;
  totalDirectorCount?: number;
  legalTypeId?: string;
  notADirector?: boolean;
}

export interface DirectorInviteAnswer {
  primaryUserInviteUrl?: string;
  /** The directors that the service could not invite. */
  failesUserInvitationsList?: { firstName: string; lastName: string }[];
}

export interface FundingApplication {
  applicationStatus?: 'DRAFT' | 'PENDING' | 'APPROVED' | 'REJECTED';
}
