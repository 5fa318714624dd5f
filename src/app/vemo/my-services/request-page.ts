import type { RouteKey } from '@app/services/routing-navigation.modal';
import { SERVICE_FORMS } from '../service-form/service-forms';

/** Where a request is read: goods that travel have a page of their own. Nothing for a service that nobody knows. */
export function requestPage(navigation: string | undefined): RouteKey | undefined {
  if (navigation === 'freight_forwarding') return 'FrieghtForwardingDetailPage';
  return navigation && navigation in SERVICE_FORMS ? 'MyServiceDetailPage' : undefined;
}
