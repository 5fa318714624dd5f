import { table } from '../world';

/** A message of a chat that was opened from a requirement, kept with that requirement. */
export interface RequirementMessage {
  _id: string;
  requirement: string;
  room: string;
  organization: string;
  type: string;
  text: string;
  document?: object;
  created_at: string;
}

export const requirementMessages = table<RequirementMessage>('requirement-message', 56);
