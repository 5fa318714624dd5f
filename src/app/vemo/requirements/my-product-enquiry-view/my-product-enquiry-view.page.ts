import { Component } from '@angular/core';
import { EnquiryDetail } from '../answers/enquiry-detail';
import { DeskPartsModule } from '../answers/desk-parts.module';

/** What another business asks about a product of one's own. */
@Component({
  selector: 'app-my-product-enquiry-view',
  imports: [DeskPartsModule],
  templateUrl: '../answers/enquiry-detail.html',
  styles: '.goods { margin-bottom: 16px; }',
})
export class MyProductEnquiryViewPage extends EnquiryDetail {
  readonly isSent = false;
}
