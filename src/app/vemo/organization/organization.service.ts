import { Injectable } from '@angular/core';
import { path, type Query } from '@app/core/address';
import { BackEnd, bases } from '@app/core/back-end';
import type { Category } from '@app/records/lists';
import type { Media, Organization, Profile } from '@app/records/people';

const { baseurl, social_network_base_url } = bases;

export interface Agreement {
  _id: string;
  description?: string;
}

export interface ProfileChange {
  business_categories?: string[];
  business_sub_categories?: string[];
  business_name: string;
  business_type?: string;
  trader_type?: string;
}

/** Organisations with their business profiles, and the categories of what they trade. */
@Injectable({ providedIn: 'root' })
export class OrganizationService extends BackEnd {
  readonly getDefaultValues = () =>
    this.get<{ default_country_id: string; default_time_zone: { _id: string } }>(baseurl, '/global/default-values');
  readonly getOrganizationDetail = (id: string) => this.get<{ data: Organization }>(baseurl, path`/organization/${id}/self`);
  readonly availableOrganization = () => this.get<unknown>(baseurl, '/organization/available-organizations');
  /** Takes the fields of the organisation alone, or those of both as `org_data` and `profile_data`. */
  readonly createOrganizaton = (body: object) =>
    this.post<{ organization: { data: Organization }; business_profile?: Profile }>(baseurl, '/organization', body);
  readonly copyOrgProduct = (organizationId: string) =>
    this.post<{ org: { data: { organization_media?: Media[] } } }>(baseurl, path`/organization/copy-organization/${organizationId}`);

  readonly createProfile = (body: object) => this.post<Profile>(social_network_base_url, '/sn-org-profile', body);
  readonly updateProfile = (profileId: string, body: ProfileChange) =>
    this.patch<{ message: string }>(social_network_base_url, path`/sn-org-profile/${profileId}`, body);
  readonly getTermsAndCondition = (countryId: string, type: string) =>
    this.get<Agreement>(social_network_base_url, path`/legal-aggrement/${countryId}/${type}`);

  readonly getParentCategoryList = (filter: Query) =>
    this.get<{ parent_categories: Category[] }>(social_network_base_url, '/sn-category/parent-categories', filter);
  readonly getCategoryByParent = (parent_ids: readonly string[], search?: string) =>
    this.get<{ sub_categories: { childs: Category[] }[]; parent_details?: Category[] }>(
      social_network_base_url,
      '/sn-category/child-categories-by-parent',
      { search: search || undefined, parent_ids },
    );
  readonly getAllChildCategory = (filter: Query, is_product: boolean) =>
    this.get<{ child_categories: Category[] }>(social_network_base_url, '/sn-category/child-categories', { is_product, ...filter });
  readonly getChildCategoryList = (parentId: string, filter: Query) =>
    this.get<unknown>(social_network_base_url, path`/sn-category/child-categories/${parentId}`, filter);

  readonly getIndustries = () => this.get<unknown>(baseurl, '/industry');
  readonly getTaxTreatment = (countryId: string) => this.get<unknown>(baseurl, path`/tax-treatment/tax-treatment-by-country/${countryId}`);
}
