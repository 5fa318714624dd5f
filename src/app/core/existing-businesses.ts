import type { Page } from '@app/records/lists';

interface Owned {
  organization_id?: unknown;
}

/** Removes rows whose business no longer exists: one such row would break its whole list. */
export const rowsWithBusiness = <T extends Owned>(rows: readonly T[] | null | undefined): T[] =>
  (rows ?? []).filter(row => row?.organization_id);

/** Like `rowsWithBusiness`, for one page of a list. `count` stays the server's total, which paging relies on. */
export const pageWithBusinesses = <P extends Page<Owned>>(page: P): P => ({ ...page, data: rowsWithBusiness(page.data) });

/** Like `pageWithBusinesses`, for connections and connection requests, which name the other business in `organization_profile_data`. */
export const pageWithPartners = <P extends Page<{ organization_profile_data?: Owned | null }>>(page: P): P => ({
  ...page,
  data: (page.data ?? []).filter(row => row?.organization_profile_data?.organization_id),
});

/** Whether a record is still visible to others. A record without `doc_status` is. */
export const isPublished = (record: { doc_status?: string | null } | null | undefined): boolean =>
  !!record && (record.doc_status ?? 'Active') === 'Active';
