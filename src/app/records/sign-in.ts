import type { Organization, Profile, User } from './people';

/** One of the businesses of a user who belongs to several, or has been asked to. */
export interface UserOrganization {
  organization_id: Organization;
  snOrgProfileData?: Profile;
  /** The user doesn't belong to it yet: who has asked them to, and whether as a director. */
  invitation?: { by: string; email: string; isDirector: boolean };
}

export interface SignInAnswer {
  access_token: string;
  user: User;
  realm_identifier?: string;
  owner_user_id?: string;
  organization?: Organization;
  userOrganizations?: UserOrganization[];
}

/** Whether a code is on its way. "ERROR" says that it isn't; an image asks for the text in it. */
export interface CodeAnswer {
  is_new_user?: boolean;
  message?: { status?: string; message?: string; data?: { captchaImage?: string } };
  data?: { captchaImage?: string };
}
