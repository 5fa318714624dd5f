import type { DirectorInvitation, User } from './people';

export interface PartnerListAnswer {
  /** Of another business only the KYC states are told. */
  invitationDataList?: DirectorInvitation[];
  parentUserDetails?: User;
  /** How many directors the business has said it has. */
  totalDirectorCount?: number;
}

export interface DirectorOwnerEntry {
  firstName: string;
  lastName: string;
  email: string;
  /** Two letters. */
  country: string;
  /** Without blanks and without the dialling code. */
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
  /** Whom the service could not invite. */
  failesUserInvitationsList?: { firstName: string; lastName: string }[];
}

export interface FundingApplication {
  applicationStatus?: 'DRAFT' | 'PENDING' | 'APPROVED' | 'REJECTED';
}
