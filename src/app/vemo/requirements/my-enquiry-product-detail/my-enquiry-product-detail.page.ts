import { Component } from '@angular/core';
import { EnquiryDetail } from '../answers/enquiry-detail';
import { AnswersModule } from '../answers/answers.module';

/** The user's own enquiry about a product of another business. */
@Component({
  selector: 'app-my-enquiry-product-detail',
  imports: [AnswersModule],
  templateUrl: '../answers/enquiry-detail.html',
  styles: '.goods { margin-bottom: 16px; }',
})
export class MyEnquiryProductDetailPage extends EnquiryDetail {
  readonly isSent = true;
}
