import { inMilliseconds } from '@app/core/dates';
import type { Profile } from '@app/records/people';
import type { EventDetails } from '@app/services/event/aws-event.service';

interface ChatTap {
  details?: Record<string, unknown> | null;
  /** The signed-in business. */
  own?: Profile;
  requirementId?: string | null;
  sourcePage?: string;
}

/** What is reported when a chat is opened, by the kind of button. Other kinds report no details. */
export function chatEventDetails(eventType: string, { details, own, requirementId, sourcePage }: ChatTap): EventDetails | undefined {
  const given = details ?? {};
  const name = own?.business_name;
  const email = own?.organization_id?.organization_email?.email;
  const tabName = given['tabName'] ?? null;
  const createdBefore = inMilliseconds(given['createdBefore'] as string);

  switch (eventType) {
    case 'Chat':
      return { businessProfileName: name, email };
    case 'Seller_prices_profile':
      return {
        buttonName: given['buttonName'] as string,
        sellerPriceTab: given['sellerPriceTab'],
        sourcePage: given['sourcePage'] as string,
      };
    case 'Chat_with_buyer':
      return { businessProfileName: name, createdBefore, email, requirement_id: requirementId ?? null, tabName };
    case 'Chat_with_seller':
      return { businessProfileName: name, createdBefore, email, productName: given['productName'], sourcePage, tabName };
    case 'Business_profile_chat':
      return { referenceProfile: given['referenceProfile'], sourceProfile: name, email, sourcePage, tabName };
    case 'Connections_chat':
      return { senderBusinessProfileName: given['senderBusinessProfileName'], receiverBusinessProfileName: name, email, sourcePage };
    case 'Business_in_my_network_chat':
      return {
        referenceProfile: given['referenceProfile'],
        sourceProfile: name,
        email,
        trader_type: given['trader_type'],
        country: given['country'],
      };
    default:
      return undefined;
  }
}
