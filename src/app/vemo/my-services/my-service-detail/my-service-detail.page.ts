import { Component } from '@angular/core';
import { QuoteWays } from '../quote-ways';
import { RequestDetail } from '../request-detail/request-detail';
import { RequestDetailPartsModule } from '../request-detail/request-detail-parts.module';
import { RouterLink } from '@angular/router';

/** One request for anything but transport, with what vendors ask for it. */
@Component({
  selector: 'app-my-service-detail',
  imports: [RequestDetailPartsModule, RouterLink],
  templateUrl: '../request-detail/request-detail.html',
  styleUrl: '../request-detail/request-detail.scss',
})
export class MyServiceDetailPage extends RequestDetail {
  protected readonly kind = 'service-request';
  readonly ways = new QuoteWays('My Service Detail');
}
