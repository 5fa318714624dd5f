import { firstValueFrom } from 'rxjs';
import { storage } from '@app/core/storage';
import type { ConnectionRecord } from '@app/records/network';
import type { BusinessRef } from '@app/records/people';
import type { WebService } from '@app/services/web.service';

/** The user's connection with a business, if there is one. Some records don't say it; his own list does. */
export async function connectionWith(
  web: WebService,
  { _id, organization_name: search = '' }: BusinessRef,
): Promise<ConnectionRecord | undefined> {
  const own = storage.record('organization')?._id ?? '';
  const part = { search, skip: 0, limit: 100 };
  const { data } = await firstValueFrom(web.getMyConnectionList(own, part));
  return data.find(({ organization_profile_data: other }) => other.organization_id._id === _id);
}
