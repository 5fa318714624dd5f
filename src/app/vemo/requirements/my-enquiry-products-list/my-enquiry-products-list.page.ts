import { Component } from '@angular/core';
import { map } from 'rxjs';
import type { SalesDocumentRecord } from '@app/records/market';
import { EnquiryList } from '../answers/enquiry-list';
import { AnswersModule } from '../answers/answers.module';
import { RouterLink } from '@angular/router';

/** The enquiries that the business has sent about products of others. */
@Component({
  selector: 'app-my-enquiry-products-list',
  imports: [AnswersModule, RouterLink],
  templateUrl: '../answers/enquiry-list.html',
  styleUrl: '../answers/enquiry-list.scss',
})
export class MyEnquiryProductsListPage extends EnquiryList {
  readonly texts = { title: 'my-enquiries-for-products', emptyTitle: 'no-enquiries-sent', emptyText: 'no-enquiries-sent-text' };
  protected readonly detail = {
    page: 'MyEnquiryProductDetailPage',
    event: 'Product_enquiry_specific',
    sourcePage: 'My Enquiry For Products Page',
  } as const;
  override readonly isSent = true;

  protected load(part: { skip: number; limit: number }) {
    return this.requirements.myEnquiryList(part).pipe(map(({ my_inquiry, count }) => ({ data: my_inquiry, count })));
  }
  businessOf({ source_id }: SalesDocumentRecord) {
    return source_id?.organization_id;
  }
}
