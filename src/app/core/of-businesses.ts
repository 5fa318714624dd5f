import type { Page } from '@app/records/lists';

interface Owned {
  organization_id?: unknown;
}

/** Without what a business left behind that is no longer there, or one such entry would take its whole list down. */
export const stillThere = <T extends Owned>(rows: readonly T[] | null | undefined): T[] => (rows ?? []).filter(row => row?.organization_id);

/** The same for one page of a list. Its rows are counted as they came, so that the next page begins in the right place. */
export const ofBusinesses = <P extends Page<Owned>>(page: P): P => ({ ...page, data: stillThere(page.data) });

/** The same for requests and connections, each with the business on its other side. */
export const withPartners = <P extends Page<{ organization_profile_data?: Owned | null }>>(page: P): P => ({
  ...page,
  data: (page.data ?? []).filter(row => row?.organization_profile_data?.organization_id),
});

/** Whether a record is still shown to others. Most services say so only of those that aren't. */
export const isActive = (record: { doc_status?: string | null } | null | undefined): boolean =>
  !!record && (record.doc_status ?? 'Active') === 'Active';
