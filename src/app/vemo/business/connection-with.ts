import { defer, firstValueFrom } from 'rxjs';
import { deleteSurely, Patience } from '@app/core/patience';
import { Failure } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { ConnectionRecord } from '@app/records/network';
import type { BusinessRef, Profile } from '@app/records/people';
import type { WebService } from '@app/services/web.service';

/** How two businesses stand: "asked" means that the user's own has to answer. */
export type Relation = 'connected' | 'asked' | 'waiting' | 'none';

/** As the record of the other business says it. */
export function relationOf(link: Profile['connection_status']): Relation {
  if (link?.connection_status === 'Connected') return 'connected';
  if (link?.connection_status !== 'Pending') return 'none';
  return link.receiver_org_id === storage.record('organization')?._id ? 'asked' : 'waiting';
}

/** The user's connection with a business, if there is one. Some records don't say it; the user's own list does. */
export async function connectionWith(
  web: WebService,
  { _id, organization_name: search = '' }: BusinessRef,
): Promise<ConnectionRecord | undefined> {
  const own = storage.record('organization')?._id ?? '';
  const part = { search, skip: 0, limit: 100 };
  const { data } = await firstValueFrom(web.getMyConnectionList(own, part));
  return data.find(({ organization_profile_data: other }) => other.organization_id._id === _id);
}

/**
 * Declines a request, or withdraws one's own. A colleague or the other side may have accepted it since it was shown, and the call
 * that ends a request would end their connection, too.
 */
export async function endRequest(web: WebService, request: string, other: BusinessRef): Promise<unknown> {
  const connection = await new Patience().answer(defer(() => connectionWith(web, other)));
  if (connection?._id === request) throw new Failure(409, { message: translate('You are connected already') });
  return deleteSurely(() => web.deleteConnection(request));
}
