import { firstValueFrom } from 'rxjs';
import { storage } from '@app/core/storage';
import type { ConnectionRecord } from '@app/records/network';
import type { BusinessRef, Profile } from '@app/records/people';
import type { WebService } from '@app/services/web.service';

/** The connection state of two businesses. "asked": the other one has sent a request that the user has yet to answer. */
export type Relation = 'connected' | 'asked' | 'waiting' | 'none';

/** The connection state according to the other business's record. */
export function relationOf(link: Profile['connection_status']): Relation {
  if (link?.connection_status === 'Connected') return 'connected';
  if (link?.connection_status !== 'Pending') return 'none';
  return link.receiver_org_id === storage.record('organization')?._id ? 'asked' : 'waiting';
}

/** The user's connection with a business, if any, from the user's own list. */
export async function findConnection(
  web: WebService,
  { _id, organization_name: search = '' }: BusinessRef,
): Promise<ConnectionRecord | undefined> {
  const own = storage.record('organization')?._id ?? '';
  const part = { search, skip: 0, limit: 100 };
  const { data } = await firstValueFrom(web.getMyConnectionList(own, part));
  return data.find(({ organization_profile_data: other }) => other.organization_id._id === _id);
}
