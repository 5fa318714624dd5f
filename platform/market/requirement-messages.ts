import { table } from '../world';

/** A copy of a chat message, kept with the requirement from which the chat was opened. */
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
