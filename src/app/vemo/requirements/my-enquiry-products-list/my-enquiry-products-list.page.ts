import { Component } from '@angular/core';
import { map } from 'rxjs';
import type { SalesDocumentRecord } from '@app/records/market';
import { EnquiryList } from '../answers/enquiry-list';
import { DeskPartsModule } from '../answers/desk-parts.module';
import { RouterLink } from '@angular/router';

/** What the business has asked others about their products. */
@Component({
  selector: 'app-my-enquiry-products-list',
  imports: [DeskPartsModule, RouterLink],
  templateUrl: '../answers/enquiry-list.html',
  styleUrl: '../answers/enquiry-list.scss',
})
export class MyEnquiryProductsListPage extends EnquiryList {
  readonly texts = { title: 'enquiries-sent', empty: 'no-enquiries-sent', about: 'no-enquiries-sent-text' };
  protected readonly detail = {
    page: 'MyEnquiryProductDetailPage',
    event: 'Product_enquiry_specific',
    sourcePage: 'My Enquiry For Products Page',
  } as const;
  override readonly hasLinks = true;

  protected load(part: { skip: number; limit: number }) {
    return this.requirements.myEnquiryList(part).pipe(map(({ my_inquiry, count }) => ({ data: my_inquiry, count })));
  }
  businessOf({ source_id }: SalesDocumentRecord) {
    return source_id?.organization_id;
  }
}
