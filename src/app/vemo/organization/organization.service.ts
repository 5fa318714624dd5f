import { Injectable } from '@angular/core';
import { catchError, forkJoin, map, type Observable, of } from 'rxjs';
import { path, type Query } from '@app/core/address';
import { BackEnd, bases } from '@app/core/back-end';
import { entriesOf } from '@app/core/entries';
import { matchesSearch } from '@app/core/search-match';
import { language, translate } from '@app/core/words';
import type { Category } from '@app/records/lists';
import type { Media, Organization, Profile } from '@app/records/people';

const { baseurl, social_network_base_url } = bases;

export interface Agreement {
  _id: string;
  description?: string;
}

interface ProfileChange {
  business_categories?: string[];
  business_sub_categories?: string[];
  business_name: string;
  business_type?: string;
  trader_type?: string;
}

interface SubCategories {
  sub_categories: { childs: Category[] }[];
}

/**
 * Searches categories by name. The platform may know only the English names, so for other languages this loads all categories, and
 * `filterAll` filters them.
 */
function searchByName<T>(
  search: string,
  request: (search: string) => Observable<T>,
  filterAll: (all: T, fits: (c: Category) => boolean) => T,
) {
  if (!search.trim() || language() === 'en') return request(search);
  const fits = ({ category_name: name }: Category) => [translate(name), name].some(text => matchesSearch(text, search));
  return request('').pipe(map(all => filterAll(all, fits)));
}

/** Organisations with their business profiles, and the categories of what they trade. */
@Injectable({ providedIn: 'root' })
export class OrganizationService extends BackEnd {
  readonly getDefaultValues = () =>
    this.get<{ default_country_id: string; default_time_zone: { _id: string } }>(baseurl, '/global/default-values');
  readonly getOrganizationDetail = (id: string) => this.get<{ data: Organization }>(baseurl, path`/organization/${id}/self`);
  readonly availableOrganization = () => this.get<{ data: Organization[] }>(baseurl, '/organization/available-organizations');
  /** Takes the organisation's fields alone, or `org_data` and `profile_data` to create the profile too. */
  readonly createOrganizaton = (body: object) =>
    this.post<{ organization: { data: Organization }; business_profile?: Profile }>(baseurl, '/organization', body);
  /** Copies a business, not its products. */
  readonly copyOrgProduct = (organizationId: string) =>
    this.post<{ org: { data: { organization_media?: Media[] } } }>(baseurl, path`/organization/copy-organization/${organizationId}`);

  readonly createProfile = (body: object) => this.post<Profile>(social_network_base_url, '/sn-org-profile', body);
  readonly updateProfile = (profileId: string, body: ProfileChange) =>
    this.patch<{ message: string }>(social_network_base_url, path`/sn-org-profile/${profileId}`, body);
  readonly getTermsAndCondition = (countryId: string, type: string) =>
    this.get<Agreement>(social_network_base_url, path`/legal-aggrement/${countryId}/${type}`);

  /** A search finds categories by their own names, then by those of their subcategories: "pepper" finds the spices. */
  readonly getParentCategoryList = (filter: { search: string }): Observable<{ parent_categories: Category[] }> => {
    const matchingParents = searchByName(
      filter.search,
      search =>
        this.get<{ parent_categories?: Category[] | null }>(social_network_base_url, '/sn-category/parent-categories', { search }).pipe(
          map(answer => ({ parent_categories: entriesOf(answer.parent_categories) })),
        ),
      ({ parent_categories }, fits) => ({ parent_categories: parent_categories.filter(fits) }),
    );
    if (!filter.search.trim()) return matchingParents;
    const parentsOfMatches = this.getAllChildCategory(filter, false).pipe(
      // Some services send only the id of the parent.
      map(({ child_categories }) => child_categories.flatMap(c => c.parent_category ?? []).filter(parent => parent.category_name)),
      catchError(() => of<Category[]>([])),
    );
    return forkJoin([matchingParents, parentsOfMatches]).pipe(
      map(([{ parent_categories }, more]) => ({
        parent_categories: [...parent_categories, ...more].filter(({ _id }, i, all) => all.findIndex(c => c._id === _id) === i),
      })),
    );
  };
  readonly getCategoryByParent = (parent_ids: readonly string[], typed = '') =>
    searchByName(
      typed,
      search =>
        this.get<Partial<SubCategories>>(social_network_base_url, '/sn-category/child-categories-by-parent', {
          search: search || undefined,
          parent_ids,
        }).pipe(
          map(answer => ({
            sub_categories: entriesOf(answer.sub_categories).map(({ childs }) => ({ childs: entriesOf(childs) })),
          })),
        ),
      ({ sub_categories }, fits) => ({
        sub_categories: sub_categories.map(({ childs }) => ({ childs: childs.filter(fits) })).filter(({ childs }) => childs.length),
      }),
    );
  readonly getAllChildCategory = (filter: { search: string }, is_product: boolean) =>
    searchByName(
      filter.search,
      search =>
        this.get<{ child_categories?: Category[] | null }>(social_network_base_url, '/sn-category/child-categories', {
          is_product,
          search,
        }).pipe(map(answer => ({ child_categories: entriesOf(answer.child_categories) }))),
      ({ child_categories }, fits) => ({ child_categories: child_categories.filter(fits) }),
    );
  readonly getChildCategoryList = (parentId: string, filter: Query) =>
    this.get<unknown>(social_network_base_url, path`/sn-category/child-categories/${parentId}`, filter);

  readonly getIndustries = () => this.get<unknown>(baseurl, '/industry');
  readonly getTaxTreatment = (countryId: string) => this.get<unknown>(baseurl, path`/tax-treatment/tax-treatment-by-country/${countryId}`);
}
