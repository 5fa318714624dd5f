import type { Organization, Profile, User } from './people';

/** One of the businesses of a user who belongs to several, or a business that has invited the user. */
export interface UserOrganization {
  organization_id: Organization;
  snOrgProfileData?: Profile;
  /** Set while the user is invited but hasn't joined: who invited them, and whether as a director. */
  invitation?: { by: string; email: string; isDirector: boolean };
}

export interface SignInResponse {
  access_token: string;
  user: User;
  realm_identifier?: string;
  owner_user_id?: string;
  organization?: Organization;
  userOrganizations?: UserOrganization[];
}

/** Whether a one-time code was sent. Status "ERROR" means that it wasn't; with a captcha image, the user must type its text first. */
export interface CodeResponse {
  is_new_user?: boolean;
  message?: { status?: string; message?: string; data?: { captchaImage?: string } };
  data?: { captchaImage?: string };
}
