import { Component } from '@angular/core';
import { EnquiryDetail } from '../answers/enquiry-detail';
import { DeskPartsModule } from '../answers/desk-parts.module';

/** One's own enquiry about a product of another business. */
@Component({
  selector: 'app-my-enquiry-product-detail',
  imports: [DeskPartsModule],
  templateUrl: '../answers/enquiry-detail.html',
  styles: '.goods { margin-bottom: 16px; }',
})
export class MyEnquiryProductDetailPage extends EnquiryDetail {
  readonly isSent = true;
}
