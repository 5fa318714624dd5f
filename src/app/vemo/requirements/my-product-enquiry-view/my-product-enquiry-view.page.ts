import { Component } from '@angular/core';
import { EnquiryDetail } from '../answers/enquiry-detail';
import { AnswersModule } from '../answers/answers.module';

/** An enquiry from another business about one of the user's own products. */
@Component({
  selector: 'app-my-product-enquiry-view',
  imports: [AnswersModule],
  templateUrl: '../answers/enquiry-detail.html',
  styles: '.goods { margin-bottom: 16px; }',
})
export class MyProductEnquiryViewPage extends EnquiryDetail {
  readonly isSent = false;
}
