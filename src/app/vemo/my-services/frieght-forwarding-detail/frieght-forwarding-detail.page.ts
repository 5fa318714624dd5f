import { Component } from '@angular/core';
import { QuoteWays } from '../quote-ways';
import { RequestDetail } from '../request-detail/request-detail';
import { RequestDetailPartsModule } from '../request-detail/request-detail-parts.module';
import { RouterLink } from '@angular/router';

/** One request to move goods, with what forwarders ask for it. */
@Component({
  selector: 'app-frieght-forwarding-detail',
  imports: [RequestDetailPartsModule, RouterLink],
  templateUrl: '../request-detail/request-detail.html',
  styleUrl: '../request-detail/request-detail.scss',
})
export class FrieghtForwardingDetailPage extends RequestDetail {
  protected readonly kind = 'freight-request';
  readonly ways = new QuoteWays('Frieght Forwarding Detail');
}
