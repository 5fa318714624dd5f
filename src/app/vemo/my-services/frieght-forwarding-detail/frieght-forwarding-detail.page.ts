import { Component } from '@angular/core';
import { QuoteNavigation } from '../quote-navigation';
import { RequestDetail } from '../request-detail/request-detail';
import { RequestDetailPartsModule } from '../request-detail/request-detail-parts.module';
import { RouterLink } from '@angular/router';

/** A freight request with the forwarders' quotes. */
@Component({
  selector: 'app-frieght-forwarding-detail',
  imports: [RequestDetailPartsModule, RouterLink],
  templateUrl: '../request-detail/request-detail.html',
  styleUrl: '../request-detail/request-detail.scss',
})
export class FrieghtForwardingDetailPage extends RequestDetail {
  protected readonly titleKey = 'freight-request';
  readonly navigation = new QuoteNavigation('Frieght Forwarding Detail');
}
