import { Component } from '@angular/core';
import type { SalesDocumentRecord } from '@app/records/market';
import { EnquiryList } from '../answers/enquiry-list';
import { AnswersModule } from '../answers/answers.module';
import { RouterLink } from '@angular/router';

/** The enquiries from other businesses about the products of the business. */
@Component({
  selector: 'app-enquiry-received-products-list',
  imports: [AnswersModule, RouterLink],
  templateUrl: '../answers/enquiry-list.html',
  styleUrl: '../answers/enquiry-list.scss',
})
export class EnquiryReceivedProductsListPage extends EnquiryList {
  readonly texts = { title: 'enquiries-received', emptyTitle: 'no-enquiries-received', emptyText: 'no-enquiries-received-text' };
  protected readonly detail = {
    page: 'MyProductEnquiryViewPage',
    event: 'My_enquiry_specific',
    sourcePage: 'Enquiry Received Products List Page',
  } as const;

  protected load(part: { skip: number; limit: number }) {
    return this.requirements.enquiryReceivedList(part);
  }
  businessOf({ organization_id }: SalesDocumentRecord) {
    return organization_id;
  }
}
