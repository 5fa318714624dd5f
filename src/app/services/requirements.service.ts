import { Injectable } from '@angular/core';
import { finalize, map, type Observable, Subject } from 'rxjs';
import { withoutEmptyTexts, path } from '@app/core/address';
import { BackEnd, bases, failIfEmpty } from '@app/core/back-end';
import { entriesOf } from '@app/core/entries';
import { pageWithBusinesses, rowsWithBusiness } from '@app/core/existing-businesses';
import { inOneUnit } from '@app/core/units';
import type { Data } from '@app/records/app';
import type { ListQuery, Page, Paging, UncountedPage } from '@app/records/lists';
import type * as market from '@app/records/market';
import type { BusinessDirectoryRow } from '@app/records/network';

const { social_network_base_url } = bases;

/** The query for a product's price rows: at a port, or at the seller's door. */
export type SellerPriceQuery = Paging & { type: string; sourcePortList?: string; destinationPort?: string; country?: string };

/** Requirements, their proposals and enquiries, and products. */
@Injectable({ providedIn: 'root' })
export class RequirementsService extends BackEnd {
  // Requirements

  getRequirement(
    type: string,
    { skip, limit, search, category, sub_category }: ListQuery & { category?: string[]; sub_category?: string[] },
  ) {
    const filter = withoutEmptyTexts({ skip, limit, search, category: category?.join(), sub_category: sub_category?.join() });
    return this.get<Page<market.RequirementRecord>>(social_network_base_url, path`/sn-requirements/get-requirements/${type}`, filter);
  }
  readonly getRequirementByOrg = (organization_id: string, { skip, limit, search }: ListQuery) =>
    this.get<Page<market.RequirementRecord>>(
      social_network_base_url,
      '/sn-requirements/get-my-requirements',
      withoutEmptyTexts({ skip, limit, organization_id, search }),
    );
  readonly getMyRequirementDetail = (id: string, sort?: string, skip = 0, limit = 10) =>
    this.get<Data<market.RequirementRecord>>(
      social_network_base_url,
      path`/sn-requirements/get-my-requirement/${id}`,
      withoutEmptyTexts({ sort, skip, limit }),
    );
  readonly getRequirementFeeds = (filter: market.RequirementFeedQuery) =>
    this.post<Page<market.RequirementRecord>>(social_network_base_url, '/sn-requirements/feed', filter).pipe(failIfEmpty);
  readonly getRequirementDetail = (id: string) =>
    this.getRecord<Data<market.RequirementRecord>>(social_network_base_url, path`/sn-requirements/details/${id}`);
  /** Emits after each attempt to post a requirement, also a failed one: open lists then reload. */
  readonly requirementPosted = new Subject<void>();
  readonly createRequirement = (requirement: market.RequirementCreateBody) =>
    this.post<market.RequirementRecord>(social_network_base_url, '/sn-requirements', requirement).pipe(
      finalize(() => this.requirementPosted.next()),
    );
  readonly closeRequirement = (id: string) => this.patch(social_network_base_url, path`/sn-requirements/close/${id}`);
  readonly deleteRequirement = (id: string) => this.delete(social_network_base_url, path`/sn-requirements/${id}`);
  /** Suggested product names while the user types one. */
  readonly getRequirementItemList = (filter: ListQuery) =>
    this.get<Data<market.ItemRecord[]>>(social_network_base_url, '/sn-requirements/product-lines', filter);

  // Invitations

  readonly getRecommendedProfile = (id: string, part: Paging) =>
    this.get<Page<BusinessDirectoryRow>>(social_network_base_url, path`/sn-requirements/recommended-profiles/${id}`, part).pipe(
      map(pageWithBusinesses),
    );
  /** Sends an invitation to answer a requirement. */
  readonly getInviteUser = (invitation: market.RequirementInviteBody) =>
    this.post(social_network_base_url, '/sn-requirements/invitations', invitation);
  /** Requirements that match this one. */
  readonly getReqInviteRFQ = (id: string, filter: ListQuery & { type?: string }) =>
    this.get<Page<market.RequirementRecord>>(social_network_base_url, path`/sn-requirements/related-requirements/${id}`, filter);
  readonly getReqBusiness = (id: string, filter: ListQuery) =>
    this.get<Page<BusinessDirectoryRow>>(social_network_base_url, path`/sn-requirements/related-businesses/${id}`, filter).pipe(
      map(pageWithBusinesses),
    );

  // Conversations about a requirement

  /** Some services send the rooms themselves, whose id is `_id`. */
  readonly getRequirementMessage = (id: string) =>
    this.get<(market.RequirementThread & { _id?: string })[]>(social_network_base_url, path`/sn-requirements/messages/${id}`).pipe(
      map(threads => entriesOf(threads).map(({ _id = '', ...thread }) => ({ ...thread, room_id: thread.room_id ?? _id }))),
    );
  readonly createRequirementMessage = (message: market.RequirementMessageBody) =>
    this.post(social_network_base_url, '/sn-requirements/messages', message);

  // Proposals, enquiries, quotations

  readonly createProposal = (proposal: market.ProposalCreateBody) =>
    this.post<Partial<market.SalesDocumentRecord> | undefined>(social_network_base_url, '/sn-sales-documents/proposals', proposal);
  readonly addProductEnquiry = (enquiry: market.EnquiryCreateBody) =>
    this.post(social_network_base_url, '/sn-sales-documents/enquiries', enquiry);
  readonly accpetProposal = (id: string, status: market.ProposalStatusBody) =>
    this.patch(social_network_base_url, path`/sn-sales-documents/status/${id}`, status);
  readonly getInquiryQuotation = (enquiryId: string) =>
    this.get<Partial<market.SalesDocumentRecord>>(social_network_base_url, path`/sn-sales-documents/quotations/${enquiryId}`);
  readonly getRequirementDetailSell = (enquiryId: string) =>
    this.get<Data<Partial<market.SalesDocumentRecord>>>(social_network_base_url, path`/sn-sales-documents/sell-details/${enquiryId}`);
  /** The details that an order takes over from a proposal or a quotation. */
  readonly getInquiry = (id: string, type: string) =>
    this.get<market.SalesDocumentRecord>(social_network_base_url, path`/sn-sales-documents/order-prefills/${id}`, { type }).pipe(
      map(answer => ({ ...answer, items: answer.items?.map(inOneUnit) })),
    );
  readonly getMyProposalAndEnquiry = (part: Paging) =>
    this.get<{ my_proposals_inquiry: market.SalesDocumentRecord[]; count: number }>(
      social_network_base_url,
      '/sn-sales-documents/my-answers',
      part,
    );
  readonly myEnquiryList = (part: Paging) =>
    this.get<{ my_inquiry: market.SalesDocumentRecord[]; count: number }>(
      social_network_base_url,
      '/sn-sales-documents/my-enquiries',
      part,
    );
  readonly myEnquiryDetail = (id: string) =>
    this.getRecord<market.SalesDocumentRecord>(social_network_base_url, path`/sn-sales-documents/my-enquiries/${id}`);
  /** Some services send the list itself, without a total. */
  readonly enquiryReceivedList = (part: Paging): Observable<UncountedPage<market.SalesDocumentRecord>> =>
    this.get<Page<market.SalesDocumentRecord> | market.SalesDocumentRecord[]>(
      social_network_base_url,
      '/sn-sales-documents/received-enquiries',
      part,
    ).pipe(map(answer => (Array.isArray(answer) ? { data: answer } : answer)));

  /** Besides incoterms, this serves the container types ("unit") and the shipping documents. */
  readonly getIncoterm = (type: 'incoterm' | 'unit' | 'shipment-required-documents') => this.masterList(type);

  // Products

  readonly getItemList = (organization_id: string, { skip, limit, search }: ListQuery) =>
    this.get<{ my_items: market.ItemRecord[]; count: number }>(
      social_network_base_url,
      '/sn-items/get-my-items',
      withoutEmptyTexts({ skip, limit, organization_id, search }),
    );
  readonly getMyItemDetail = (id: string) => this.get<market.ItemRecord>(social_network_base_url, path`/sn-items/my-items/${id}`);
  /** Emits when one of the business's own products was added, changed or deleted, so that lists reload. */
  readonly itemsChanged = new Subject<void>();
  /** Notifies the lists after failures, too: the change may have arrived although the response was lost. */
  private readonly notifyLists = <T>(change: Observable<T>) => change.pipe(finalize(() => this.itemsChanged.next()));
  readonly createItems = (item: market.ItemCreateBody) => this.post(social_network_base_url, '/sn-items', item).pipe(this.notifyLists);
  readonly updateItems = (id: string, item: market.ItemCreateBody) =>
    this.patch(social_network_base_url, path`/sn-items/${id}`, item).pipe(this.notifyLists);
  readonly updateItemsStatus = (id: string, status: 'Active' | 'Inactive') =>
    this.patch(social_network_base_url, path`/sn-items/status/${id}`, { status }).pipe(this.notifyLists);
  readonly deleteProductDetail = (id: string) => this.delete(social_network_base_url, path`/sn-items/${id}`).pipe(this.notifyLists);
  readonly getItemDetail = (id: string, prices: SellerPriceQuery) =>
    this.get<market.ItemRecord>(social_network_base_url, path`/sn-items/details/${id}`, prices).pipe(
      map(item => ({ ...item, seller_prices: rowsWithBusiness(item.seller_prices) })),
    );
  /** The response has no total count: a page that isn't full is the last one. */
  readonly getProducts = (filter: market.ProductFeedQuery) =>
    this.post<{ datas: market.ItemRecord[] }>(social_network_base_url, '/sn-items/feed', filter).pipe(
      failIfEmpty,
      map(({ datas }) => ({ datas: datas ?? [] })),
    );
  readonly getProductsByCategory = (categoryId: string, filter: ListQuery) =>
    this.get<Page<market.ItemRecord> & { category_data?: { _id: string; category_name: string } }>(
      social_network_base_url,
      path`/sn-items/categories/${categoryId}`,
      filter,
    );
  readonly getTopProductLists = (filter: ListQuery & { type: 'Buy' | 'Sell' }) =>
    this.get<Page<market.ItemRecord>>(social_network_base_url, '/sn-items/top-items', filter);
  readonly getProductDetailBusinessList = (id: string, filter: ListQuery & { type?: string }) =>
    this.get<Page<BusinessDirectoryRow>>(social_network_base_url, path`/sn-items/businesses/${id}`, filter).pipe(map(pageWithBusinesses));
  readonly getProductReq = (id: string, filter: ListQuery) =>
    this.get<Page<market.RequirementRecord>>(social_network_base_url, path`/sn-items/requirements/${id}`, filter);

  // Collections of products

  readonly getProductCollection = (organization_id: string) =>
    this.get<Data<market.Collection[]>>(social_network_base_url, '/sn-items/collections', { organization_id }).pipe(
      map(({ data }) => ({ data: entriesOf(data) })),
    );
  readonly createItemCollection = (collection: { collection_name: string }) =>
    this.post<market.Collection>(social_network_base_url, '/sn-items/collections', collection);
  readonly updateitemsCollection = (collection: { collection_name: string }, id: string) =>
    this.patch(social_network_base_url, path`/sn-items/collections/${id}`, collection);
  readonly getItemByCollection = (id: string, filter: ListQuery, organization_id: string) =>
    this.get<{ collection_items: market.ItemRecord[]; count: number }>(social_network_base_url, path`/sn-items/collections/${id}`, {
      ...filter,
      organization_id,
    });
}
