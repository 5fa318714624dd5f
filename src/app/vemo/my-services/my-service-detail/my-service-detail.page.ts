import { Component } from '@angular/core';
import { QuoteNavigation } from '../quote-navigation';
import { RequestDetail } from '../request-detail/request-detail';
import { RequestDetailPartsModule } from '../request-detail/request-detail-parts.module';
import { RouterLink } from '@angular/router';

/** A service request other than freight, with the vendors' quotes. */
@Component({
  selector: 'app-my-service-detail',
  imports: [RequestDetailPartsModule, RouterLink],
  templateUrl: '../request-detail/request-detail.html',
  styleUrl: '../request-detail/request-detail.scss',
})
export class MyServiceDetailPage extends RequestDetail {
  protected readonly titleKey = 'service-request';
  readonly navigation = new QuoteNavigation('My Service Detail');
}
